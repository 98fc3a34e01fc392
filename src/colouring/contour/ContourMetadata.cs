using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// Describes a picture's shape. The game needs it to measure how much is painted, to move the hint hand, and to paint the whole picture at
/// once.
/// </summary>
public sealed class ContourMetadata
{
    /// <summary>The sum of the weights of the cells in a fully painted picture, and the number of these cells.</summary>
    public int TotalWeight, TotalCount;

    /// <summary>The brush's radius as a share of the picture's shorter side.</summary>
    public float AverageRadius;
    public ContourRefMap? RefMap;

    /// <summary>
    /// The cells on which a stamp is set when the whole picture is painted at once. A stamp also paints the cells around its own cell.
    /// </summary>
    public List<ContourPoint>? Points;

    /// <summary>The paths of the hint hand.</summary>
    public List<PaintPath>? PaintPaths;

    public static ContourMetadata FromBytes(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        var metadata = new ContourMetadata();
        metadata.Read(reader);
        return metadata;
    }

    public void Read(BinaryReader reader)
    {
        TotalWeight = reader.ReadInt32();
        TotalCount = reader.ReadInt32();
        AverageRadius = reader.ReadSingle();
        RefMap = ContourRefMap.ReadNew(reader);
        Points = reader.ReadList(leastBytesEach: 12, ContourPoint.ReadNew);
        // A path has at least a flag of one byte and a count of four bytes.
        PaintPaths = reader.ReadList(leastBytesEach: 5, PaintPath.ReadNew);
    }

    public void Write(BinaryWriter writer)
    {
        writer.Write(TotalWeight);
        writer.Write(TotalCount);
        writer.Write(AverageRadius);
        (RefMap ?? new()).Write(writer);
        writer.WriteList(Points ?? [], point => point.Write(writer));
        writer.WriteList(PaintPaths ?? [], path => path.Write(writer));
    }

    public void Save(string path)
    {
        var bytes = new MemoryStream();
        Write(new(bytes));
        Folders.Replace(path, bytes.ToArray());
    }

    /// <summary>Frees the data for measuring and for painting the whole picture at once. The paths of the hint hand stay.</summary>
    public void Dispose()
    {
        RefMap = null;
        Points = null;
    }
}

/// <summary>A cell of the reference map.</summary>
public sealed class ContourPoint(int x, int y, int weight)
{
    public int x = x, y = y, weight = weight;

    public ContourPoint() : this(0, 0, 0) { }

    public static ContourPoint ReadNew(BinaryReader reader)
    {
        var point = new ContourPoint();
        point.Read(reader);
        return point;
    }

    public void Read(BinaryReader reader)
    {
        x = reader.ReadInt32();
        y = reader.ReadInt32();
        weight = reader.ReadInt32();
    }

    public void Write(BinaryWriter writer)
    {
        writer.Write(x);
        writer.Write(y);
        writer.Write(weight);
    }
}

/// <summary>A path of the hint hand. The points' coordinates go from 0 to 1 across the picture, and y points up.</summary>
public sealed class PaintPath(List<Vector2> points, bool looped)
{
    public bool looped = looped;
    public List<Vector2> Points = points;

    public static PaintPath ReadNew(BinaryReader reader)
    {
        var path = new PaintPath([], looped: false);
        path.Read(reader);
        return path;
    }

    public void Read(BinaryReader reader)
    {
        looped = reader.ReadBoolean();
        Points = reader.ReadList(leastBytesEach: 8, r => new Vector2(r.ReadSingle(), r.ReadSingle()));
    }

    public void Write(BinaryWriter writer)
    {
        writer.Write(looped);
        writer.WriteList(Points, point =>
        {
            writer.Write(point.x);
            writer.Write(point.y);
        });
    }
}
