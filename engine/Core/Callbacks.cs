using System.Collections.Concurrent;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>Tells which callbacks a component type overrides. The engine calls no others, which saves time in every frame.</summary>
internal sealed class Callbacks
{
    private static readonly ConcurrentDictionary<Type, Callbacks> Known = new();

    public readonly bool FixedUpdate, Update, LateUpdate, Follow, ChildrenChanged, DebugWindows, FocusPauseOrQuit;
    public readonly bool BeforeCull, WillRender, BeforeRender, AfterRender, PostProcess;

    private Callbacks(Type type)
    {
        // These methods are protected, so nameof cannot name them here.
        FixedUpdate = Overrides("OnFixedUpdate");
        Update = Overrides("OnUpdate");
        LateUpdate = Overrides("OnLateUpdate");
        Follow = Overrides("OnFollow");
        ChildrenChanged = Overrides("OnChildrenChanged");
        DebugWindows = Overrides("OnDebugWindows");
        FocusPauseOrQuit = Overrides("OnFocus") || Overrides("OnPause") || Overrides("OnQuit");
        BeforeCull = Overrides("OnBeforeCull");
        WillRender = Overrides("OnWillRender");
        BeforeRender = Overrides("OnBeforeRender");
        AfterRender = Overrides("OnAfterRender");
        PostProcess = Overrides("OnPostProcess");

        bool Overrides(string name)
        {
            const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
            // A method that only has the same name, but does not override the method of Component, does not count.
            for (var t = type; t != null && t != typeof(Component); t = t.BaseType)
                foreach (var m in t.GetMember(name, MemberTypes.Method, own))
                    if (((MethodInfo)m).GetBaseDefinition().DeclaringType == typeof(Component)) return true;
            return false;
        }
    }

    public static Callbacks Of(Type type) => Known.GetOrAdd(type, t => new(t));
}
