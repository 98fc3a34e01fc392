namespace Kelvo.Engine;

/// <summary>Draws one camera's picture and calls the callbacks before, during and after it.</summary>
internal static class CameraPass
{
    /// <summary>
    /// Callbacks may create further visible objects, which then get their callbacks in another round. The limit ends the rounds when the
    /// callbacks create something every time.
    /// </summary>
    private const int MostRounds = 3;

    /// <summary>Each pass uses one set. When a callback makes another camera draw, the inner pass uses the next set.</summary>
    private static readonly List<VisibleSet> Sets = [];
    private static int nesting;

    static CameraPass() => Statics.OnReset(() => nesting = 0);

    /// <summary>
    /// Without <paramref name="toGpu"/> nothing is drawn. The callbacks are still called, except those that change the finished picture.
    /// </summary>
    public static void Run(Camera camera, bool toGpu)
    {
        if (nesting == Sets.Count) Sets.Add(new());
        var set = Sets[nesting];
        nesting++;
        var cameraBefore = Camera.Current;
        var activeBefore = RenderTexture.Active;
        var restedBefore = Graphics.FrameRests;
        Camera.Current = camera;
        Graphics.FrameRests = !toGpu;
        try
        {
            Tell(camera, BeforeCull);
            FindVisible(camera, set);
            // Without toGpu the callbacks must draw nothing. FrameRests already stops them from drawing into the frame, but not from
            // drawing into an active texture. So the camera's texture does not become active.
            RenderTexture.Active = toGpu ? camera.TargetTexture : null;
            if (toGpu) Clear(camera);
            Tell(camera, BeforeRender);
            // Callbacks may have reordered objects. This call updates the order numbers, by which Draw sorts the renderers.
            RendererList.Order();
            if (toGpu) Draw(camera, set);
            Tell(camera, AfterRender);
            if (toGpu) PostProcess(camera);
        }
        finally
        {
            set.Clear();
            nesting--;
            Camera.Current = cameraBefore;
            RenderTexture.Active = activeBefore;
            Graphics.FrameRests = restedBefore;
        }
    }

    private static void FindVisible(Camera camera, VisibleSet set)
    {
        for (var round = 0; round < MostRounds; round++)
        {
            var additions = RendererList.Additions;
            set.Cull(camera);
            TellSeen(set);
            if (RendererList.Additions == additions) break;
        }
        foreach (var r in set.Seen)
            if (r.Steps) r.Prepare(camera);
    }

    private static void Clear(Camera camera)
    {
        if (camera.Clear == ClearMode.Nothing) return;
        Targets.Bind(camera.TargetTexture, camera.PixelRect);
        Color? color = camera.Clear == ClearMode.DepthOnly ? null : Graphics.Stored(camera.Background, camera.TargetTexture);
        GpuState.Clear(camera.PixelRect, color, depthToo: true);
    }

    private static void Draw(Camera camera, VisibleSet set)
    {
        set.Sort(camera);
        var area = camera.PixelRect;
        Targets.Bind(camera.TargetTexture, area);
        var view = DrawView.Next(camera.Projection * camera.WorldToCamera, area.width, area.height);
        DrawQueue.Begin(view);
        // All masks are drawn first, because they decide which pixels the other renderers may fill.
        foreach (var entry in set.Entries)
            if (set.Seen[entry.RendererIndex] is { StencilUse: Stencil.Write } mask) Add(camera, mask, entry.Slot);
        foreach (var entry in set.Entries)
            if (set.Seen[entry.RendererIndex] is { StencilUse: not Stencil.Write } r) Add(camera, r, entry.Slot);
        DrawQueue.Flush();
    }

    private static void Add(Camera camera, Renderer r, int slot)
    {
        if (r.DrawnMesh is not { } mesh || r.MaterialSpan[slot] is not { Alive: true } material) return;
        // A renderer with more materials than its mesh has parts draws the last part again with each further material.
        var part = Math.Min(slot, mesh.SubMeshCount - 1);
        // Only a mask's own shader cuts out the shape of the mask, so the camera's replacement is not used for masks.
        var replacement = r.StencilUse == Stencil.Write ? null : camera.Replacement;
        var scissor = r.Place?.PixelsIn(camera);
        if (replacement == null && material.IsLayered)
        {
            // Pass 1 draws the outlines and shadows of all letters of a text, and pass 2 draws the letters on top.
            AddPass(1);
            AddPass(2);
        }
        else AddPass(0);

        void AddPass(int pass) =>
            DrawQueue.Add(mesh, part, r.DrawnMatrix, material, r.Values, replacement, pass, r.StencilUse, scissor);
    }

    private static void PostProcess(Camera camera)
    {
        var components = camera.SceneObject.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not { Steps: true, Callbacks.PostProcess: true } c) continue;
            var target = camera.TargetTexture is { Alive: true } own ? own : GraphicsDevice.Frame;
            var source = RenderTexture.GetTemporary(target.Width, target.Height);
            Targets.Blit(target, source);
            try { c.CallPostProcess(source, target); }
            catch (Exception e) { EngineConsole.Exception(e, c); }
            RenderTexture.ReleaseTemporary(source);
        }
    }

    private static void BeforeCull(Component c)
    {
        if (c.Callbacks.BeforeCull) c.CallBeforeCull(Camera.Current!);
    }

    private static void BeforeRender(Component c)
    {
        if (c.Callbacks.BeforeRender) c.CallBeforeRender(Camera.Current!);
    }

    private static void AfterRender(Component c)
    {
        if (c.Callbacks.AfterRender) c.CallAfterRender(Camera.Current!);
    }

    private static void Tell(Camera camera, Action<Component> call)
    {
        var components = camera.SceneObject.ComponentList;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is { Steps: true } c) Activation.Guard(c, call);
    }

    /// <summary>Calls OnWillRender on the components of all visible objects, and on none of them twice.</summary>
    private static void TellSeen(VisibleSet set)
    {
        for (var i = 0; i < set.Seen.Length; i++)
        {
            var components = set.Seen[i].SceneObject.ComponentList;
            for (var j = 0; j < components.Count; j++)
            {
                var c = components[j];
                if (!c.Callbacks.WillRender || !c.Steps) continue;
                if (set.Told.Add(c)) Activation.Guard(c, static c => c.CallWillRender(Camera.Current!));
            }
        }
    }
}
