using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

// Scenes carry them; the desktop has no system volume to fix and no silent mode to sound in.
public sealed class IOSSystemAudioVolumeFixer : Script;

public sealed class ZX_IosSystemAudioVolumeFixer : Script;

public sealed class IosAudioEnabler : Script;
