using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

// Finished paintings are saved to the temporary folder. The command "enddraw" moves them to the final folder. Paintings are loaded only
// from the final folder.
public sealed partial class ContourDrawable
{
    public const string SavePath_Temporary = "TemporaryTextures", SavePath_Final = "SavedTextures";

    /// <summary>Has no effect.</summary>
    public const bool use_high_compression = false;

    /// <summary>With <see cref="ContourAnalyzisSettings.SaveWhilePainting"/>, new paint is saved after this many seconds.</summary>
    private const float KeepEvery = 1;

    /// <summary>The time at which new paint is written to the final folder, or infinity if there is no new paint.</summary>
    private double keepAt = double.PositiveInfinity;

    /// <summary>Saving an unfinished painting joins its tiles in this map. The map is large, so it is made once and used again.</summary>
    private Pixmap<Color32>? keptPixels;

    /// <summary>The scale at which this painting is saved. It is 0 before the first save, and 1 for a painting that was loaded.</summary>
    private float saveScaleSoFar;

    /// <summary>True from the end of the drawing until the painting is saved. It is saved when it has faded out, or earlier.</summary>
    private bool awaitsSave;

    public static void TemporarySaves_Clear() => PaintingFiles.DeleteAll(SavePath_Temporary);

    public static void TemporarySaves_MakeFinal()
    {
        // A picture is saved when it has faded out. For a picture that is still fading out, this would be too late.
        foreach (var drawable in Search.All<ContourDrawable>(includeInactive: true)) drawable.SaveAtEnd();
        PaintingFiles.MoveAll(SavePath_Temporary, SavePath_Final);
    }

    /// <summary>The path has no effect.</summary>
    public static void WritePixmap(BinaryWriter writer, Pixmap<Color32> pm, float scale, bool half_depth, bool dither,
        string? path = null) =>
        PaintingFormat.WritePixmap(writer, pm, new(scale, half_depth, dither));

    public string UserPaintingSavePath(string folder)
    {
        var name = SceneObject.Name;
        var path = deriv_info.SrcPath;
        if (HasTemplate) return PaintingFiles.PathOf(folder, path != "" ? path : name);
        return PaintingFiles.PathOf(folder, SaveTilesGlobal ? $"GlobalTiles/{name}" : $"{path}_{name}");
    }

    public void SaveUserPainting()
    {
        if (deriv_info.ReproductionMode || !UserPaintingExists) return;
        Action<BinaryWriter> write = HasTemplate ? WritePicture : Surface(copy: false).Write;
        var saved = PaintingFiles.Write(UserPaintingSavePath(SavePath_Temporary), write);
        if (saved) ContourAnalyzisSettings.DrawingSaveHandler?.Invoke(this);
    }

    /// <summary>
    /// Loads the saved painting so that the child can go on with it, or with <paramref name="makeNoLongerReadable"/> only to show it. Does
    /// nothing if there is a painting already.
    /// </summary>
    public void LoadUserPainting(bool makeNoLongerReadable)
    {
        if (deriv_info.ReproductionMode || UserPaintingExists) return;
        // Restore adds the tiles that hold paint to this list.
        NonemptyTiles ??= [];
        var path = UserPaintingSavePath(SavePath_Final);
        if (HasTemplate)
        {
            // If this picture was prepared, its painting has been read already.
            var picture = preparation?.AfterWaiting().Saved ?? PaintingFiles.Read(path, SavedPicture.Read);
            if (picture == null) return;
            Restore(picture, makeNoLongerReadable);
        }
        else
        {
            var surface = PaintingFiles.Read(path, SavedSurface.Read);
            if (surface == null) return;
            Restore(surface);
        }
        WasLoadedFromSave = true;
    }

    /// <summary>
    /// Shows the saved painting, or the unpainted picture if no painting is saved. A picture that shows its saved painting cannot be
    /// painted. A picture that is being painted stays as it is.
    /// </summary>
    public void ForceLoadUserPainting()
    {
        if (deriv_info.ReproductionMode || deriv_info.UseSource || LoadedUserTextureMaterial || IsLiving) return;
        LoadUserPainting(makeNoLongerReadable: true);
        if (!HasTemplate)
        {
            // Tiles that stay are visible as soon as they are loaded. Otherwise they would vanish and fade in when the drawing begins.
            if (WasLoadedFromSave && TilesStay) FadeAlpha = 1;
            return;
        }
        if (UserPaintingExists)
        {
            // The picture has disappeared if the child went back from it to the previous one.
            if (hiddenByFade) ShowPicture(visible: true, filling: 1, painting: 1);
            // A picture that was painted in this scene already shows its painting, and the fill as well. PaintingTexture lacks the fill.
            LoadedUserTextureMaterial =
                paintingMaterial ? paintingMaterial : Own(new(CanvasPainter.Tinted) { MainTexture = PaintingTexture });
            // Despite its name, LoadUserDataAtStart also keeps the child from painting the picture from now on.
            LoadUserDataAtStart = true;
        }
        else LoadedUserTextureMaterial = NotFoundLook();
        if (LoadedUserTextureMaterial) OwnRenderer?.SharedMaterial = LoadedUserTextureMaterial;
        Enabled = false;
    }

    private void SaveAtEnd()
    {
        if (!awaitsSave) return;
        // The handler may call TemporarySaves_MakeFinal, which must not save this painting again.
        awaitsSave = false;
        var isSavedAlready = Settings.SaveWhilePainting;
        var handlerWaitsForSave = ContourAnalyzisSettings.DrawingSaveHandler != null;
        if (!isSavedAlready || handlerWaitsForSave) SaveUserPainting();
    }

    private Material? NotFoundLook()
    {
        if (Shader.Find("Custom/UserTexturesNotFound") is not { } shader) return null;
        var material = Own(ObjectUtils.CopyMaterial(OwnRenderer?.SharedMaterial ?? deriv_info.DstMat!));
        SetShaderKeepQueue(material, shader);
        material.EnableKeyword("VECTOR_AA");
        material.DisableKeyword("VECTOR_ON");
        UpdateAA(material);
        if (UpdateAntialiasing) SceneObject.GetOrAddComponent<AntialiasUpdater>().drawable = this;
        return material;
    }

    private void WritePicture(BinaryWriter writer)
    {
        var filling = Filling();
        var picture = new SavedPicture(TileSize, NonemptyTiles?.Keys.ToArray() ?? [], filling(PaintingPixmap), ContourCount, AverageColor);
        picture.Write(writer, ChooseSaveOptions());
    }

    /// <summary>Returns a function that puts the fill colour under a painting. It may run on any thread.</summary>
    private Func<Pixmap<Color32>, Pixmap<Color32>> Filling()
    {
        var mask = PaintMask;
        var color = FillColor;
        var alpha = FillingAlphaMax;
        return painting => PaintingFormat.Filled(painting, mask, color, alpha);
    }

    private PixelOptions ChooseSaveOptions()
    {
        // A scale of 0.5 means half the screen's resolution. If each pixel of the painting is 2 screen pixels wide, the painting has
        // this resolution already, and is saved in full size: 0.5 * 2 = 1.
        var scale = SaveScale * Settings.SaveScale * ScreenPixelsPerPixel;
        // The scale never falls. Otherwise a painting would become coarser with each visit, or when the window becomes smaller.
        saveScaleSoFar = Math.Max(saveScaleSoFar, Math.Min(1, scale));
        return new(saveScaleSoFar, Settings.SaveHalfDepth, Settings.SaveDither);
    }

    private SavedSurface Surface(bool copy) => new(canvasPainter!.Parent!.LocalPosition, canvasPainter.Parent.LocalScale, TileSize,
        [.. canvasPainter.Tiles.Select(tile => (tile.Key, copy ? tile.Value.pixmap!.Copy() : tile.Value.pixmap!))]);

    /// <summary>Saves unsaved paint. The tiles are copied here, and another thread writes the copies.</summary>
    private void KeepPainting()
    {
        if (double.IsInfinity(keepAt)) return;
        keepAt = double.PositiveInfinity;
        if (canvasPainter == null || !Settings.SaveWhilePainting || deriv_info.ReproductionMode) return;
        var write = HasTemplate ? PictureWriter() : Surface(copy: true).Write;
        // The game may be closed before the command "enddraw", so the painting goes to the final folder at once.
        PaintingFiles.WriteLater(UserPaintingSavePath(SavePath_Final), write);
    }

    /// <summary>Returns a function that measures and writes the picture as it is now. It may run on any thread.</summary>
    private Action<BinaryWriter> PictureWriter()
    {
        // PaintingFiles writes one file after the other, so two saves never use this map at the same time.
        var pixels = keptPixels ??= new(PaintingPixmap.w, PaintingPixmap.h);
        // NewPass only copies the tiles. Run puts the copies into the map later.
        var pass = NewPass(pixels);
        var filling = Filling();
        var size = TileSize;
        var options = ChooseSaveOptions();
        return writer =>
        {
            pixels.Fill(ProcessingState.Unpainted);
            pass.Run();
            var contourCount = pass.ref_count;
            new SavedPicture(size, pass.NonemptyTiles.Keys, filling(pixels), contourCount, Average(pass.Sums)).Write(writer, options);
        };
    }

    private void Restore(SavedPicture saved, bool onlyToShow)
    {
        tileSize = saved.TileSize;
        ContourCount = saved.Count;
        AverageColor = saved.Average;
        if (onlyToShow)
        {
            PaintingTexture = MakeBakedTex(saved.Pixels, mipmap: false, readable: false);
            return;
        }

        // The stored list of tiles is wrong for a painting that was scaled down for saving, so the list is made anew from the pixels.
        foreach (var key in TilesOver(saved.Pixels.size, tileSize).Keys)
            if (HoldsPaint(saved.Pixels, FirstPixelOf(key, tileSize)))
                NonemptyTiles![key] = true;
        paintingPixmap = saved.Pixels;
        saveScaleSoFar = 1;
        UpdatePaintingTexture();
    }

    /// <summary>
    /// Tells whether there is paint on the tile that begins at the first pixel. A fill that was saved with the painting counts as paint
    /// too.
    /// </summary>
    private bool HoldsPaint(Pixmap<Color32> painting, Vector2i first)
    {
        for (var y = Math.Max(0, first.y); y < Math.Min(first.y + tileSize, painting.h); y++)
            for (var x = Math.Max(0, first.x); x < Math.Min(first.x + tileSize, painting.w); x++)
                if (painting.pixels[x + y * painting.w].a > 0) return true;
        return false;
    }

    private void Restore(SavedSurface saved)
    {
        DestroyCanvas();
        NewCanvas(saved.Position, saved.Scale);
        tileSize = saved.TileSize;
        // The new painter uses the canvas and the tile size from above.
        canvasPainter = NewPainter();
        canvasPainter.Begin();
        foreach (var (key, pixels) in saved.Tiles) canvasPainter.TileAction(key.x, key.y, tile => tile.pixmap!.Blit(pixels, 0, 0));
        canvasPainter.End();
    }
}
