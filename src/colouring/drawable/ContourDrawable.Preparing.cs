using System.Collections;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Colouring;

// Two ways to keep the frame short in which a picture is opened. Painting works without either.
public sealed partial class ContourDrawable
{
    private Preparation? preparation;

    /// <summary>
    /// Bakes the picture and reads its saved painting on another thread; call it a moment before drawing is switched on.
    /// The picture may still be moving, so a new painting gets the size of its distance fields, not that on the screen.
    /// </summary>
    public void Prepare()
    {
        if (!HasTemplate || !BakeIsPossible || deriv_info.DstMat!.MainTexture is not { } fields) return;
        DropPreparation();
        Vector2i size = PaintingTexture ? PaintingTexture.Size : fields.Size;
        var baker = new ZoneBaker(Settings, ZoneMaterial, deriv_info.MaskDFSize, size);
        var pixels = new Pixmap<Color32>(fields.Pixels, fields.Width, fields.Height);
        preparation = new(size, baker, pixels, UserPaintingSavePath(SavePath_Final));
        if (SceneObject.ActiveInHierarchy) StartRoutine(preparation.Uploading());
    }

    /// <summary>
    /// Opens, paints, measures and resets the picture, and saves nothing. Call it while the scene is covered: the first real stroke
    /// then finds its code compiled and its tiles in the pools.
    /// </summary>
    public void Rehearse()
    {
        Prepare();
        DrawingEnabled = true;
        if (!drawingEnabled || !HasTemplate) return;
        UpdateBrush();
        PaintTo(default);
        PaintTo(Vector3.One);
        AutoWin();
        var write = PictureAsItIs();
        write(BinaryWriter.Null);
        // Without this, the end of the drawing would save what was painted here.
        keepAt = double.PositiveInfinity;
        DrawingEnabled = false;
        ResetDrawable();
    }

    /// <summary>Returns null unless it was made for a painting of that size.</summary>
    private Preparation? PreparedFor(Vector2i size) => preparation?.Size == size ? preparation.Finished() : null;

    private void DropPreparation()
    {
        preparation?.Finished().Dispose();
        preparation = null;
    }

    /// <summary>Nobody else sees its textures until they are filled. Whoever takes one sets it to null here.</summary>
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

        /// <summary>Each frame uploads one texture, since all three would make it late.</summary>
        public IEnumerator Uploading()
        {
            while (!work.IsCompleted) yield return null;
            foreach (var texture in Textures)
            {
                if (texture) texture.Upload();
                yield return null;
            }
        }

        public Preparation Finished()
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
