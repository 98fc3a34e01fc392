namespace Kelvo.Engine;

/// <summary>Draws one camera's picture and runs its four callbacks.</summary>
internal static class CameraPass
{
    /// <summary>Callbacks that create something each time would otherwise never end.</summary>
    private const int MostRounds = 3;

    /// <summary>A callback may have another camera draw, so each pass in a pass has a set of its own.</summary>
    private static readonly List<VisibleSet> Sets = [];
    private static int nesting, lastPass;

    static CameraPass() => Statics.OnReset(() => nesting = 0);

    /// <summary>Without <paramref name="toGpu"/> everything happens but the pixels.</summary>
    public static void Run(Camera camera, bool toGpu)
    {
        if (nesting == Sets.Count) Sets.Add(new());
        var set = Sets[nesting];
        nesting++;
        var outer = Camera.Current;
        var target = RenderTexture.Active;
        var rested = Graphics.FrameRests;
        Camera.Current = camera;
        Graphics.FrameRests = !toGpu;
        try
        {
            Tell(camera, BeforeCull);
            See(camera, set);
            // A resting frame has no target either, so that what the callbacks draw into it is skipped too.
            RenderTexture.Active = toGpu ? camera.TargetTexture : null;
            if (toGpu) Clear(camera);
            Tell(camera, BeforeRender);
            set.Sort(camera);
            if (toGpu) Draw(camera, set);
            Tell(camera, AfterRender);
            PostProcess(camera, toGpu);
        }
        finally
        {
            set.Clear();
            nesting--;
            Camera.Current = outer;
            RenderTexture.Active = target;
            Graphics.FrameRests = rested;
        }
    }

    /// <summary>Objects that the callbacks create are drawn too.</summary>
    private static void See(Camera camera, VisibleSet set)
    {
        lastPass++;
        var pass = lastPass;
        for (var round = 0; round < MostRounds; round++)
        {
            var additions = RendererList.Additions;
            set.Cull(camera);
            TellSeen(set, pass);
            if (RendererList.Additions == additions) break;
        }
        foreach (var r in set.Seen)
            if (r.Steps) r.Prepare(camera);
        // This refreshes the numbers by which the set will be sorted.
        RendererList.Order();
    }

    private static void Clear(Camera camera)
    {
        if (camera.Clear == ClearMode.Nothing) return;
        Targets.Bind(camera.TargetTexture, camera.PixelRect);
        Color? color = camera.Clear == ClearMode.DepthOnly ? null : BackgroundOf(camera);
        GpuState.Clear(camera.PixelRect, color, depthToo: true);
    }

    /// <summary>The window has no transparency, so its colour is not premultiplied.</summary>
    private static Color BackgroundOf(Camera camera) =>
        camera.TargetTexture is { Alive: true } ? Graphics.Premultiplied(camera.Background) : camera.Background;

    private static void Draw(Camera camera, VisibleSet set)
    {
        var area = camera.PixelRect;
        Targets.Bind(camera.TargetTexture, area);
        var view = DrawView.Next(camera.Projection * camera.WorldToCamera, area.width, area.height);
        DrawQueue.Begin(view);
        // Masks are drawn first, wherever they stand in the order, since the others are cut by them.
        foreach (var entry in set.Entries)
            if (set.Seen[entry.Renderer] is { StencilUse: Stencil.Write } mask) Add(camera, mask, entry.Slot);
        foreach (var entry in set.Entries)
            if (set.Seen[entry.Renderer] is { StencilUse: not Stencil.Write } r) Add(camera, r, entry.Slot);
        DrawQueue.Flush();
    }

    private static void Add(Camera camera, Renderer r, int slot)
    {
        if (r.DrawnMesh is not { } mesh || r.MaterialSpan[slot] is not { Alive: true } material) return;
        // Materials beyond the last part draw that part again.
        var part = Math.Min(slot, mesh.SubMeshCount - 1);
        // A mask keeps its own shader, which alone cuts out the shape.
        var replacement = r.StencilUse == Stencil.Write ? null : camera.Replacement;
        if (replacement == null && material.IsLayered)
        {
            // Pass 1 draws what lies below all letters of a text, and pass 2 the letters.
            AddPass(1);
            AddPass(2);
        }
        else AddPass(0);

        void AddPass(int pass) => DrawQueue.Add(mesh, part, r.DrawnMatrix, material, r.Values, replacement, pass, r.StencilUse);
    }

    private static void PostProcess(Camera camera, bool toGpu)
    {
        var components = camera.SceneObject.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not { Steps: true, Callbacks.PostProcess: true } c) continue;
            var target = camera.TargetTexture is { Alive: true } own ? own : GraphicsDevice.Frame;
            var source = RenderTexture.GetTemporary(target.Width, target.Height);
            if (toGpu) Targets.Blit(target, source);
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

    /// <summary>It tells each visible object once, although it may have several renderers.</summary>
    private static void TellSeen(VisibleSet set, int pass)
    {
        for (var i = 0; i < set.Seen.Length; i++)
        {
            var r = set.Seen[i];
            if (r.ToldIn != pass) TellObject(r.SceneObject.ComponentList, pass);
        }
    }

    private static void TellObject(List<Component> components, int pass)
    {
        for (var i = 0; i < components.Count; i++)
        {
            var c = components[i];
            if (c is Renderer r) r.ToldIn = pass;
            if (c.Callbacks.WillRender && c.Steps) Activation.Guard(c, static c => c.CallWillRender(Camera.Current!));
        }
    }
}
