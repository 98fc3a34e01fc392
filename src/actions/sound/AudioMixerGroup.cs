namespace Kelvo.ToolKit.Actions;

/// <summary>The groups of the mixer. The members are spelled like the groups' names.</summary>
public enum AudioMixerGroup { sfx, voice_main, music, voice_back, Master }
