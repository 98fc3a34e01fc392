using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Places images side by side in one large bin. Free space is cut in two until one part has exactly the size of the image.
/// </summary>
public static class TreeBinPacker
{
    public enum GrowMode
    {
        /// <summary>Grow in the direction in which the new side is shorter.</summary>
        Side,

        /// <summary>Grow in the direction in which the new area is smaller.</summary>
        Area,
    }

    public sealed class PackerException(string message) : Exception("Rectangle packer: " + message);

    public static GrowMode grow_mode = GrowMode.Side;

    /// <summary>Packs into a bin that grows with its images. The places have the same order as the sizes.</summary>
    public static Rect[] Pack(IEnumerable<Vector2> sizes, out int w, out int h)
    {
        w = 0;
        h = 0;
        return Pack(sizes, ref w, ref h, grow_mode: true);
    }

    /// <summary>Packs into a bin of a fixed size.</summary>
    public static Rect[] Pack(IEnumerable<Vector2> sizes, int w, int h) => Pack(sizes, ref w, ref h, grow_mode: false);

    /// <param name="grow_mode">Whether the bin grows. The static field with the same name decides in which direction it grows.</param>
    public static Rect[] Pack(IEnumerable<Vector2> sizes, ref int w, ref int h, bool grow_mode)
    {
        var images = sizes.Select((size, id) => (size, id)).ToArray();
        var root = grow_mode ? null : new rect_node(new(0, 0, w, h));
        foreach (var (size, id) in images.OrderByDescending(i => i.size, LongerSide).ThenByDescending(i => i.size, LargerArea))
        {
            var img_w = Pixels(size.x);
            var img_h = Pixels(size.y);
            root ??= new(new(0, 0, img_w, img_h));
            // The first image needs no search. If it is larger than a fixed bin, split_node throws an exception that says so.
            if (root.is_empty_leaf) root.split_node(img_w, img_h, id);
            else if (root.find_empty_leaf(img_w, img_h) is { } leaf) leaf.split_node(img_w, img_h, id);
            else if (grow_mode) root.grow_node(img_w, img_h, id);
            else throw new PackerException($"Images do not fit into a {w}x{h} rectangle");
        }

        if (grow_mode)
        {
            w = root?.rect.w ?? 0;
            h = root?.rect.h ?? 0;
        }
        var places = new Rect[images.Length];
        root?.walk((id, r) => places[id] = new(r.x, r.y, r.w, r.h));
        return places;
    }

    public static int SizeAreaCmp(Vector2 vA, Vector2 vB) => (vA.x * vA.y).CompareTo(vB.x * vB.y);
    public static int SizeMaxCmp(Vector2 vA, Vector2 vB) => Math.Max(vA.x, vA.y).CompareTo(Math.Max(vB.x, vB.y));

    private static readonly Comparer<Vector2> LongerSide = Comparer<Vector2>.Create(SizeMaxCmp);
    private static readonly Comparer<Vector2> LargerArea = Comparer<Vector2>.Create(SizeAreaCmp);

    private static int Pixels(float side) =>
        side is >= 0 and < int.MaxValue ? (int)MathF.Round(side) : throw new PackerException($"No image has a side of {side}");

    // Without the @, the compiler warns about a type name that has only lower-case letters.
    public readonly record struct @rectangle(int x, int y, int w, int h)
    {
        public int area => w * h;
        public int max_side => Math.Max(w, h);

        /// <summary>Only old code calls this.</summary>
        public rectangle copy() => this;

        public bool can_contain(int w, int h) => this.w >= w && this.h >= h;
        public bool is_congruent_with(int w, int h) => this.w == w && this.h == h;

        /// <summary>True means to cut off a part with the image's height, false a part with the image's width.</summary>
        public bool should_split_vertically(int w, int h)
        {
            if (this.w == w) return true;
            if (this.h == h) return false;
            // Old atlases expect that for an image of height 0, free space is cut to the image's width first.
            if (h == 0) return false;
            return this.w < this.h;
        }

        public (rectangle top, rectangle bottom) split_vert(int y) => (this with { h = y }, this with { y = this.y + y, h = h - y });
        public (rectangle left, rectangle right) split_horz(int x) => (this with { w = x }, this with { x = this.x + x, w = w - x });

        public bool should_grow_vertically(int w, int h)
        {
            if (this.w < w && this.h < h) throw new PackerException("Unable to grow!");
            // If the image is wider than the bin, the bin must become wider. If the image is higher, the bin must become higher.
            if (this.w < w) return false;
            if (this.h < h) return true;
            return TreeBinPacker.grow_mode == GrowMode.Side
                ? (long)this.h + h < (long)this.w + w
                : this.w * ((long)this.h + h) < this.h * ((long)this.w + w);
        }

        public rectangle grow(int w, int h) => checked(this with { w = this.w + w, h = this.h + h });
    }

    /// <summary>A part of the bin. It is cut in two, or taken by an image of the same size, or free.</summary>
    public sealed class rect_node(rectangle rect)
    {
        public int img_id = -1;
        public rectangle rect = rect;
        public rect_node? child0, child1;

        public bool is_leaf => child0 is null;
        public bool is_empty_leaf => is_leaf && img_id < 0;

        public rect_node? find_empty_leaf(int img_w, int img_h) =>
            Leaves().FirstOrDefault(leaf => leaf.is_empty_leaf && leaf.rect.can_contain(img_w, img_h));

        public void split_node(int img_w, int img_h, int img_id)
        {
            if (!is_leaf) throw new PackerException("Attempted to split non-leaf");
            if (!rect.can_contain(img_w, img_h)) throw new PackerException("Attempted to place an img in a node it doesn't fit");
            if (rect.is_congruent_with(img_w, img_h))
            {
                this.img_id = img_id;
                return;
            }
            var (part, rest) = rect.should_split_vertically(img_w, img_h) ? rect.split_vert(img_h) : rect.split_horz(img_w);
            child0 = new(part);
            child1 = new(rest);
            child0.split_node(img_w, img_h, img_id);
        }

        /// <summary>Enlarges this node. The old content becomes the first child, and the image goes into the second child.</summary>
        public void grow_node(int img_w, int img_h, int img_id)
        {
            if (is_empty_leaf) throw new PackerException("Attempted to grow an empty leaf");
            var oldContent = new rect_node(rect) { img_id = this.img_id, child0 = child0, child1 = child1 };
            var vertically = rect.should_grow_vertically(img_w, img_h);
            rect = vertically ? rect.grow(0, img_h) : rect.grow(img_w, 0);
            var (_, added) = vertically ? rect.split_vert(oldContent.rect.h) : rect.split_horz(oldContent.rect.w);
            this.img_id = -1;
            child0 = oldContent;
            child1 = new(added);
            child1.split_node(img_w, img_h, img_id);
        }

        public void walk(Action<int, rectangle> callback)
        {
            foreach (var leaf in Leaves())
                if (leaf.img_id >= 0) callback(leaf.img_id, leaf.rect);
        }

        /// <summary>
        /// The leaves of child0 come first. With many images the tree is too deep for recursion, so a stack holds the nodes that are still
        /// to be visited.
        /// </summary>
        private IEnumerable<rect_node> Leaves()
        {
            var open = new Stack<rect_node>([this]);
            while (open.TryPop(out var node))
            {
                if (node.is_leaf) yield return node;
                else
                {
                    open.Push(node.child1!);
                    open.Push(node.child0!);
                }
            }
        }
    }
}
