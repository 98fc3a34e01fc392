namespace Kelvo.Engine;

/// <summary>Changes an array and reads from it. Only the fields that a scene gives have an effect.</summary>
public sealed class ArrayItem : MachineAction
{
    public ArrayVar array = new();

    /// <summary>
    /// The place in the array that add, set, removeAtIndex and get use. Find stores the place of the found item here, or −1 without one.
    /// </summary>
    public Var<int> index = new();
    public bool clear, shuffle;

    /// <summary>This item is inserted at the index, or at the end of the array when no index is given.</summary>
    public Variable add = Variable.Nothing;
    public Variable set = Variable.Nothing, remove = Variable.Nothing, find = Variable.Nothing, get = Variable.Nothing;
    public bool removeAtIndex;
    public Var<int> length = new();

    /// <summary>
    /// Receives one item of the array on each visit to the state, from the first item to the last, and then from the first again. With an
    /// end event, the visit after the last item only sends this event.
    /// </summary>
    public Variable next = Variable.Nothing;
    public string? endEvent, notFoundEvent;

    /// <summary>The place of the item that <see cref="next"/> receives on the coming visit.</summary>
    private int cursor;

    private bool IndexFits => index.Value >= 0 && index.Value < array.Length;

    public override string? Check() => Variable.FirstFaultAs(array.ElementKind, [add, set, remove, find]);

    public override void Enter()
    {
        if (clear) array.Clear();
        if (add.Bound) Add();
        if (set.Bound && IndexFits) array[index.Value] = set.Boxed;
        if (remove.Bound) Remove();
        if (removeAtIndex && IndexFits) array.RemoveAt(index.Value);
        if (shuffle) array.Shuffle();
        if (find.Bound) Find();
        if (get.Bound && IndexFits) get.Boxed = array[index.Value];
        length.Value = array.Length;
        if (next.Bound) Next();
        Finish();
    }

    private void Add()
    {
        var place = index.Bound ? Math.Clamp(index.Value, 0, array.Length) : array.Length;
        array.Insert(place, add.Boxed);
    }

    private void Remove()
    {
        var place = array.IndexOf(remove.Boxed);
        if (place >= 0) array.RemoveAt(place);
    }

    private void Find()
    {
        var place = array.IndexOf(find.Boxed);
        index.Value = place;
        if (place < 0) Send(notFoundEvent);
    }

    private void Next()
    {
        if (cursor >= array.Length)
        {
            cursor = 0;
            Send(endEvent);
            // Without an end event, a visit that brings no item would seem to bring the last item a second time.
            var beginsAgain = string.IsNullOrEmpty(endEvent) && array.Length > 0;
            if (!beginsAgain) return;
        }
        next.Boxed = array[cursor];
        cursor++;
    }
}
