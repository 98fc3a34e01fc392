namespace Kelvo.Engine;

public sealed class RenderTexture : EngineObject;
