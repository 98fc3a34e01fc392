using Kelvo.Engine;

namespace Kelvo.ToolKit.Pipes;

// Links pipes and places their ends.
public abstract partial class SplinePipe
{
    /// <summary>The id of the end that is not linked, when exactly one end is linked. Otherwise −1.</summary>
    public int hangingEndID
    {
        get
        {
            if ((bool)end0.pipe == (bool)end1.pipe) return -1;
            return end0.pipe ? 1 : 0;
        }
    }

    public int linkedEndID => hangingEndID < 0 ? -1 : 1 - hangingEndID;
    public PipeEnd? hangingEnd => GetEnd(hangingEndID);
    public PipeEnd? linkedEnd => GetEnd(linkedEndID);

    protected virtual bool LogsLinks => true;

    public PipeEnd? GetEnd(int id) => id switch { 0 => end0, 1 => end1, _ => null };

    public Vector3 GetEndPosition(int id, bool toWorld)
    {
        var local = isBallon ? DropAt(id) : PositionOf(GetEnd(id));
        return toWorld ? Transform.TransformPoint(local) : local;
    }

    private static Vector3 PositionOf(PipeEnd? end) => end?.tfm?.LocalPosition ?? default;

    /// <summary>The first or the last drop record, without its radius.</summary>
    private Vector3 DropAt(int id)
    {
        var drop = id == 0 ? drops_data.FirstOrDefault() : drops_data.LastOrDefault();
        return drop with { z = 0 };
    }

    /// <summary>Returns the given side when it is 0 or 1. Otherwise returns the nearer end of the other pipe.</summary>
    public int NearestSide(PipeEnd src, SplinePipe dst_pipe, int dst_side)
    {
        if (dst_side is 0 or 1) return dst_side;
        return Gap(src.id, dst_pipe, 0) < Gap(src.id, dst_pipe, 1) ? 0 : 1;
    }

    /// <summary>
    /// Changes only the link of this pipe's end. With <paramref name="disconnect_prev"/>, the end that was linked before loses its link
    /// too.
    /// </summary>
    public void Connect(int id, SplinePipe? pipe, int side, bool disconnect_prev)
    {
        if (!pipe) side = -1;
        if (GetEnd(id) is not { } end) return;
        if (end.pipe == pipe && end.side == side) return;
        if (disconnect_prev && end.GetEnd() is { } partner)
        {
            partner.pipe = null;
            partner.side = -1;
        }
        end.pipe = pipe;
        end.side = side;
    }

    /// <summary>Links the two ends to each other.</summary>
    public void Connect(int id, SplinePipe pipe, int side)
    {
        Connect(id, pipe, side, disconnect_prev: true);
        pipe.Connect(side, this, id, disconnect_prev: true);
    }

    /// <summary>
    /// Links <paramref name="src"/> to an end of <paramref name="dst_pipe"/>, or disconnects src if dst_pipe is null.
    /// With <paramref name="apply_src"/>, src changes its link, and the end to which src was linked before loses its link. With
    /// <paramref name="apply_dst"/>, the other pipe's end changes its link.
    /// Returns the chosen side of dst_pipe. Returns −1 if dst_pipe is null, or if src was already linked to dst_side.
    /// </summary>
    public int Connect(PipeEnd src, SplinePipe? dst_pipe, int dst_side, bool apply_src, bool apply_dst)
    {
        var side = dst_pipe ? dst_side : -1;
        if (src.pipe == dst_pipe && src.side == side) return -1;
        if (dst_pipe)
        {
            side = NearestSide(src, dst_pipe, side);
            if (LogsLinks) EngineConsole.Log($"Connected: {Name}[{src.id}] to {dst_pipe.Name}[{side}]");
            // If A is linked to one end of B, and C to the other end, and A takes the place of C, then C is not told, for old scenes.
            var isNewPipe = src.pipe != dst_pipe;
            if (apply_dst) dst_pipe.Connect(side, this, src.id, disconnect_prev: isNewPipe);
        }
        else if (src.pipe)
        {
            if (LogsLinks) EngineConsole.Log($"Disconnected: {Name}[{src.id}] from {src.pipe.Name}[{src.side}]");
            // This call leaves src alone, because apply_src decides whether src loses its link.
            if (apply_dst) src.pipe.Connect(src.side, pipe: null, -1, disconnect_prev: false);
        }
        if (apply_src) Connect(src.id, dst_pipe, side, disconnect_prev: true);
        return side;
    }

    /// <summary>
    /// Links the end of this pipe that is nearer to the other pipe. Returns the id of this end, or −1 when nothing changed.
    /// </summary>
    public int Connect(SplinePipe? dst_pipe, int dst_side)
    {
        if (!dst_pipe) return -1;
        var side0 = NearestSide(end0, dst_pipe, dst_side);
        var side1 = NearestSide(end1, dst_pipe, dst_side);
        var id = Gap(0, dst_pipe, side0) < Gap(1, dst_pipe, side1) ? 0 : 1;
        var side = id == 0 ? side0 : side1;
        if (GetEnd(id) is { } end && end.pipe == dst_pipe && end.side == side) return -1;
        Connect(id, dst_pipe, side);
        return id;
    }

    public void DisconnectAll()
    {
        Connect(0, pipe: null, -1, disconnect_prev: true);
        Connect(1, pipe: null, -1, disconnect_prev: true);
    }

    /// <summary>Puts the bone at a tube's end back where the mesh was bound to it.</summary>
    public void ResetEndTransform(int id)
    {
        var isFirst = id == 0;
        var end = isFirst ? end0 : end1;
        if (isBallon || end.tfm is not { Alive: true } bone) return;
        if (GetComponent<SkinnedMeshRenderer>()?.SharedMesh?.BindPoses is not { Length: > 0 } poses) return;
        var rest = isFirst ? poses[0].Inverse : poses[^1].Inverse;
        Vector3 right = rest.GetColumn(0), up = rest.GetColumn(1), forward = rest.GetColumn(2);
        bone.LocalPosition = rest.Position;
        bone.LocalRotation = Quaternion.LookRotation(forward, up);
        bone.LocalScale = new(right.Magnitude, up.Magnitude, forward.Magnitude);
    }

    /// <summary>
    /// An end with <see cref="PipeEnd.free"/> stays at its own place. Any other end gets the place, the direction and the width of the
    /// end to which it is linked, if that end is free. An end at a balloon stays as it is, because a balloon has no opening to fit.
    /// </summary>
    public void UpdateEnd(PipeEnd? end)
    {
        if (end is not { free: false, tfm: { Alive: true } bone, pipe.isBallon: false }) return;
        if (end.GetEnd() is not { free: true, tfm: { Alive: true } lead } other) return;
        // When two first ends or two last ends meet, the pipes run in opposite directions, so the direction is turned round.
        var areAlike = (end.id == 0) == (end.side == 0);
        var up = Transform.InverseTransformDirection(areAlike ? -lead.Up : lead.Up);
        var position = Transform.InverseTransformPoint(lead.Position);
        var rotation = Quaternion.LookRotation(Vector3.Forward, up);
        var scale = end.dropSize == 0 ? bone.LocalScale : bone.LocalScale with { x = CalcOtherDropSize(other) / end.dropSize };
        // The operator != ignores tiny differences, so rounding errors do not move the bone in every frame.
        if (bone.LocalPosition != position) bone.LocalPosition = position;
        if (bone.LocalRotation != rotation) bone.LocalRotation = rotation;
        if (bone.LocalScale != scale) bone.LocalScale = scale;
    }

    private float Gap(int id, SplinePipe other, int side) =>
        Vector3.Distance(GetEndPosition(id, toWorld: true), other.GetEndPosition(side, toWorld: true));
}
