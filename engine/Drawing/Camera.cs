namespace Kelvo.Engine;

public sealed class Camera : Component;
