using System.Collections;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Colouring;

// Prepare and Rehearse do work in advance, so that opening a picture does not delay a frame. Painting works without them too.
public sealed partial class ContourDrawable
{
    private Preparation? preparation;

    /// <summary>
    /// Bakes the picture and reads its saved painting on another thread. Call this a moment before drawing is switched on. The picture may
    /// not have its final size on the screen yet, so the painting gets as many pixels as the texture with the distance fields.
    /// </summary>
    public void Prepare()
    {
        // A picture that is open already would take the blank painting, and the next opening would find it painted.
        if (drawingEnabled) return;
        if (!HasTemplate || !BakeIsPossible || deriv_info.DstMat!.MainTexture is not { } fields) return;
        DropPreparation();
        // A painting that exists already keeps its size.
        Vector2i size = PaintingTexture ? PaintingTexture.Size : SizeLike(fields);
        var baker = new ZoneBaker(Settings, ZoneMaterial, deriv_info.MaskDFSize, size);
        var pixels = new Pixmap<Color32>(fields.Pixels, fields.Width, fields.Height);
        preparation = new(size, baker, pixels, UserPaintingSavePath(SavePath_Final));
        if (SceneObject.ActiveInHierarchy) StartRoutine(preparation.Uploading());
    }

    /// <summary>
    /// Opens, paints, measures and resets the picture, without saving. Call this while the scene is covered. The code is then compiled and
    /// the tiles are in their pools before the child's first stroke.
    /// </summary>
    public void Rehearse()
    {
        if (!HasTemplate) return;
        Prepare();
        if (!TryEnableDrawing()) return;
        UpdateBrush();
        PaintTo(default);
        // Only from the second point on, the painter draws a curve and not a single stamp.
        PaintTo(Vector3.One);
        // AutoWin paints the whole picture and measures it.
        AutoWin();
        // Nothing is stored here, but the code that writes a painting is compiled.
        var write = PictureWriter();
        write(BinaryWriter.Null);
        // With this value, the end of the drawing does not save what was painted here.
        keepAt = double.PositiveInfinity;
        DrawingEnabled = false;
        ResetDrawable();
    }

    /// <summary>The texture's width, with the height that makes the painting's pixels square.</summary>
    private Vector2i SizeLike(Texture fields)
    {
        // The object may be stretched for a moment by an animation, so its own units count, and not the screen's.
        var zone = DrawingZoneFullRect;
        if (zone.width <= 0 || zone.height <= 0) return fields.Size;
        return new(fields.Width, Math.Max(1, (int)MathF.Round(fields.Width * zone.height / zone.width)));
    }

    /// <summary>Returns false for a picture that cannot be painted, because DrawingEnabled then stays false.</summary>
    private bool TryEnableDrawing()
    {
        DrawingEnabled = true;
        return DrawingEnabled;
    }

    /// <summary>
    /// Returns the preparation for a painting of that size, or null if there is none. Waits until the preparation is done.
    /// </summary>
    private Preparation? PreparedFor(Vector2i size) => preparation?.Size == size ? preparation.AfterWaiting() : null;

    private void DropPreparation()
    {
        preparation?.AfterWaiting().Dispose();
        preparation = null;
    }

    /// <summary>
    /// The results of <see cref="Prepare"/>. Code that takes one of the textures sets the texture's field to null, so that Dispose does not
    /// destroy the texture.
    /// </summary>
    private sealed class Preparation
    {
        public readonly Vector2i Size;
        public Texture? MaskTexture, ZoneTexture, PaintingTexture;
        public Pixmap<Color32>? Mask, Blank;
        public SavedPicture? Saved;
        private readonly Task work;

        public Preparation(Vector2i size, ZoneBaker baker, Pixmap<Color32> fields, string path)
        {
            Size = size;
            MaskTexture = new(size.x, size.y);
            ZoneTexture = new(size.x, size.y);
            PaintingTexture = new(size.x, size.y);
            work = Task.Run(() =>
            {
                (Mask, var zone) = baker.Bake(fields, BakeDottedLine);
                Mask.ToTexture(MaskTexture);
                zone.ToTexture(ZoneTexture);
                Blank = new(size.x, size.y, ProcessingState.Unpainted);
                Blank.ToTexture(PaintingTexture);
                Saved = PaintingFiles.Read(path, SavedPicture.Read);
            });
        }

        private Texture?[] Textures => [MaskTexture, ZoneTexture, PaintingTexture];

        /// <summary>Uploads one texture in each frame, because uploading all three at once would delay the frame.</summary>
        public IEnumerator Uploading()
        {
            while (!work.IsCompleted) yield return null;
            foreach (var texture in Textures)
            {
                if (texture) texture.Upload();
                yield return null;
            }
        }

        public Preparation AfterWaiting()
        {
            work.Wait();
            return this;
        }

        public void Dispose()
        {
            foreach (var texture in Textures) Destroy(texture);
        }
    }
}
