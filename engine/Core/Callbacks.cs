using System.Collections.Concurrent;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>Which callbacks a component type overrides, so that the others cost nothing.</summary>
internal sealed class Callbacks
{
    private static readonly ConcurrentDictionary<Type, Callbacks> Known = new();

    public readonly bool FixedUpdate, Update, LateUpdate, ChildrenChanged, DebugWindows, FocusPauseOrQuit;
    public readonly bool BeforeCull, WillRender, BeforeRender, AfterRender, PostProcess;

    private Callbacks(Type type)
    {
        // These methods are protected, so nameof cannot name them here.
        FixedUpdate = Has("OnFixedUpdate");
        Update = Has("OnUpdate");
        LateUpdate = Has("OnLateUpdate");
        ChildrenChanged = Has("OnChildrenChanged");
        DebugWindows = Has("OnDebugWindows");
        FocusPauseOrQuit = Has("OnFocus") || Has("OnPause") || Has("OnQuit");
        BeforeCull = Has("OnBeforeCull");
        WillRender = Has("OnWillRender");
        BeforeRender = Has("OnBeforeRender");
        AfterRender = Has("OnAfterRender");
        PostProcess = Has("OnPostProcess");

        bool Has(string name)
        {
            const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
            for (var t = type; t != null && t != typeof(Component); t = t.BaseType)
                foreach (var m in t.GetMember(name, MemberTypes.Method, own))
                    if (((MethodInfo)m).GetBaseDefinition().DeclaringType == typeof(Component)) return true;
            return false;
        }
    }

    public static Callbacks Of(Type type) => Known.GetOrAdd(type, t => new(t));
}
