using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Finds <see cref="key"/> among the keys, and stores the entry of <see cref="values"/> that has the same index.</summary>
[AlsoNamed("LookUpValue")]
public sealed class QX_CSF_DictionaryForMe : CheckedAction
{
    public ArrayVar keys = new(), values = new();
    public Variable key = Variable.Nothing, value = Variable.Nothing;
    public bool debugLog;

    protected override bool Logs => debugLog;

    protected override void Work()
    {
        // The Russian messages and their mistakes come from older builds.
        Require(keys.Bound, "Задайте массив ключей");
        Require(values.Bound, "Задайте массив значений");
        Require(keys.Length > 0, "Массив ключей пустой");
        Require(values.Length > 0, "Массив значейний пустой");
        Require(key.Bound, "Задайте ключ");
        Require(value.Bound, "Задайте переменную для вывода значения по ключю");
        Require(keys.Length == values.Length, "Разные длины массивов");
        Require(Fits(keys, key), "Типы ключей и не совпадают");
        Require(Fits(values, value), "Типы значений не совпадают");
        var found = keys.IndexOf(key.Boxed);
        for (var i = 0; i < keys.Length; i++)
        {
            Tell($"Сравниваю ключ: {key} с ключем из словаря: {keys[i]}");
            if (i != found) continue;
            value.Boxed = values[i];
            return;
        }
        Tell($"Ключ: {key} не найден");
    }

    /// <summary>A list that is written in the action has elements of any kind.</summary>
    private static bool Fits(ArrayVar list, Variable element) => list.ElementKind == element.Kind || list.ElementKind == typeof(object);
}

/// <summary>Sends one of three events: for the first pass of a count, for one in the middle, and for the last.</summary>
[AlsoNamed("SendByCount")]
public sealed class QX_CSF_CheckCountLetter : InstantAction
{
    public Var<int> iterCountMax = int.MaxValue, iterCountNow = 0;

    /// <summary>Has no effect: a count begins with 1.</summary>
    public Var<int> iterCountMin = 0;
    public SendEvent[] events = [new(), new(), new()];

    protected override void Work()
    {
        var index = EventIndex(iterCountNow.Value, iterCountMax.Value);
        if (events.ElementAtOrDefault(index) is { } entry) Send(entry.eventTarget, entry.fsmEvent);
    }

    /// <summary>Returns -1 when there is no event to send.</summary>
    private static int EventIndex(int count, int most)
    {
        if (count == 1) return 0;
        if (count == most) return 2;
        return count > 1 && count < most ? 1 : -1;
    }

    public sealed class SendEvent
    {
        public EventTarget eventTarget = new();
        public string? fsmEvent;
    }
}
