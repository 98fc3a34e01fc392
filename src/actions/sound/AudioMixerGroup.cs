namespace Kelvo.ToolKit.Actions;

/// <summary>The groups of the mixer, by their names.</summary>
public enum AudioMixerGroup { sfx, voice_main, music, voice_back, Master }
