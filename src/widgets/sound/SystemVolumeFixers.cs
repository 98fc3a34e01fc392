using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

// Scenes carry them; the desktop has no system volume to fix.
public sealed class IOSSystemAudioVolumeFixer : Script;

public sealed class ZX_IosSystemAudioVolumeFixer : Script;
