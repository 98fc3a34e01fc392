using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

// These components do nothing here, because they are for the system volume and the silent mode of phones.
public sealed class IOSSystemAudioVolumeFixer : Script;

public sealed class ZX_IosSystemAudioVolumeFixer : Script;

public sealed class IosAudioEnabler : Script;
