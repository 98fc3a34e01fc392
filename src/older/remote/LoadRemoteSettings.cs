using Kelvo.Engine;

namespace RSLoader;

public enum VariableTypeRS { IntType = 0, StringType = 1, FloatType = 2 }

public sealed class RemoteVariable
{
    /// <summary>The name begins with eight characters for the platform ("ANDROID_"). The rest is the name that graphs use.</summary>
    public string RemoteVariableName = "";
    public VariableTypeRS VarType;

    // These fields have no effect.
    public string DefaultValue = "";
    public bool LoadOnce, IsCrossPlatform;
}

/// <summary>Copies remote values into global variables of the state machines.</summary>
public sealed class LoadRemoteSettings
{
    private const int PlatformLength = 8;

    /// <summary>Has no effect.</summary>
    public List<RemoteVariable> RemoteVar = [];

    /// <summary>
    /// Gives the global variables their remote values, and adds the variables that do not exist yet. A name of fewer than eight characters
    /// ends the call with an error.
    /// </summary>
    public void SetGlobalValue(IEnumerable<RemoteVariable> variables)
    {
        foreach (var variable in variables)
        {
            var remoteName = variable.RemoteVariableName;
            // Values of the toolkit begin with "vnk". Their names have no platform, and graphs do not use them.
            if (remoteName.StartsWith("vnk", StringComparison.Ordinal)) continue;
            var globalName = "RemoteSettings/" + remoteName[PlatformLength..];
            switch (variable.VarType)
            {
                case VariableTypeRS.IntType: Set(globalName, RemoteValues.Int(remoteName)); break;
                case VariableTypeRS.StringType: Set(globalName, RemoteValues.Text(remoteName) ?? ""); break;
                case VariableTypeRS.FloatType: Set(globalName, RemoteValues.Float(remoteName)); break;
            }
        }
    }

    private static void Set<T>(string name, T value)
    {
        if (!Globals.Set(name, value)) Globals.Append(name, value);
    }
}
