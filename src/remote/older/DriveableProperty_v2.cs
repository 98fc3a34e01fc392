using Kelvo.Engine;

namespace JollyDishes;

/// <summary>Authored bindings of remote values to members of objects.</summary>
public sealed class DriveableProperty_v2
{
    [Authored] private List<FieldWithRemoteSettingsKey_v2> m_Fields = [];

    public List<FieldWithRemoteSettingsKey_v2> fields { get => m_Fields; set => m_Fields = value; }

    public sealed class FieldWithRemoteSettingsKey_v2
    {
        [Authored] private EngineObject? m_Target;
        [Authored] private string m_FieldPath = "", m_RSKeyName = "", m_Type = "";

        public EngineObject? target { get => m_Target; set => m_Target = value; }

        /// <summary>Member names joined by dots. It comes from authored files alone, never from the remote values.</summary>
        public string fieldPath { get => m_FieldPath; set => m_FieldPath = value; }
        public string rsKeyName { get => m_RSKeyName; set => m_RSKeyName = value; }
        public string type { get => m_Type; set => m_Type = value; }

        public void SetValue(object? value)
        {
            if (m_Target && m_FieldPath != "") Members.Set(m_Target, m_FieldPath, value);
        }
    }
}
