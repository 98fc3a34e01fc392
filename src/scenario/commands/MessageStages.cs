using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// The line "send METHOD [TEXT]" calls a method on all components of the line's objects. Scripts may come from downloads, so they can only
/// call methods that are marked with <see cref="MessageAttribute"/>.
/// </summary>
public sealed class Stage_Send : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        if (args.Length == 0) return;
        var components = Gathered<SceneObject>().SelectMany(target => target.GetComponents<Component>());
        foreach (var component in components) Call(component, args[0], ArgAt(args, 1, ""));
    }

    private static void Call(Component component, string name, string text)
    {
        var methods = component.GetType().GetMethods();
        var method = Array.Find(methods, known => known.Name == name && known.IsDefined(typeof(MessageAttribute), inherit: true));
        if (method == null) return;
        object[] values = method.GetParameters().Length == 0 ? [] : [text];
        method.Invoke(component, values);
    }
}

/// <summary>
/// The line "broadcast EVENT [TEXTS]" or "! EVENT [TEXTS]" sends an event and its texts over the bus. The line "!! EVENT [TEXTS]" also
/// sends the line's object, as the last value. An event has at most five values, so further texts are dropped.
/// </summary>
public sealed class Stage_Broadcast : InstantStage
{
    protected override void Run(string cmd, string[] args)
    {
        if (args.Length == 0) return;
        var name = args[0];
        var texts = args[1..];
        if (cmd == "!!") Dispatch(name, texts, MainObject<EngineObject>());
        else Dispatch(name, texts);
    }

    private static void Dispatch(string name, string[] texts)
    {
        switch (texts)
        {
            case []: Messenger.Dispatch(name); break;
            case [var a]: Messenger.Dispatch(name, a); break;
            case [var a, var b]: Messenger.Dispatch(name, a, b); break;
            case [var a, var b, var c]: Messenger.Dispatch(name, a, b, c); break;
            case [var a, var b, var c, var d]: Messenger.Dispatch(name, a, b, c, d); break;
            case [var a, var b, var c, var d, var e, ..]: Messenger.Dispatch(name, a, b, c, d, e); break;
        }
    }

    private static void Dispatch(string name, string[] texts, EngineObject? thing)
    {
        switch (texts)
        {
            case []: Messenger.Dispatch(name, thing); break;
            case [var a]: Messenger.Dispatch(name, a, thing); break;
            case [var a, var b]: Messenger.Dispatch(name, a, b, thing); break;
            case [var a, var b, var c]: Messenger.Dispatch(name, a, b, c, thing); break;
            case [var a, var b, var c, var d, ..]: Messenger.Dispatch(name, a, b, c, d, thing); break;
        }
    }
}
