using System.Collections.Concurrent;
using System.Numerics;

namespace Engine;

/// <summary>Draws the frames of one run. It knows the cameras and the renderers that are on.</summary>
internal sealed class Painter
{
    private readonly List<Camera> _cameras = [], _drawn = [];
    private readonly List<Renderer> _renderers = [], _changed = [];
    private int _structureVersion = -1, _switchVersion = -1;

    public readonly ThriftyGpu? Gpu = Game.Current.Options.Gpu is { } gpu ? new(gpu) : null;
    public readonly Matrix4x4 Identity = Matrix4x4.Identity;

    /// <summary>The material of renderers without one. It is kept here, because it is asked for with each of them.</summary>
    public Material DefaultMaterial => field ??= new(Shader.Find("Velmoran/Unlit")) { Name = "Default" };

    /// <summary>The GPU's numbers of textures whose owner is gone. The garbage collector adds some of them, on its own thread.</summary>
    public readonly ConcurrentQueue<int> Unused = new();

    public Action? BeforeRender;

    /// <summary>
    /// Whether the window still shows the host's launch picture. What cameras see meanwhile is prepared, and no frame waits for it.
    /// </summary>
    public bool IsBehindLaunchPicture;

    public static Painter Current => Game.Current.Part<Painter>();

    /// <summary>The cameras that are on, the lowest depth first.</summary>
    public IReadOnlyList<Camera> Cameras => _cameras;

    /// <summary>All renderers that are on, in the order of the tree.</summary>
    public List<Renderer> Renderers => _renderers;
    public int RenderersVersion { get; private set; }

    public void Add(Camera camera)
    {
        _cameras.Add(camera);
        SortCameras();
    }

    public void Remove(Camera camera) => _cameras.Remove(camera);

    /// <summary>Sorts the cameras by depth. Cameras of equal depth stay in the order in which they were enabled.</summary>
    public void SortCameras()
    {
        for (var i = 1; i < _cameras.Count; i++)
            for (var at = i; at > 0 && _cameras[at - 1].Depth > _cameras[at].Depth; at--)
                (_cameras[at - 1], _cameras[at]) = (_cameras[at], _cameras[at - 1]);
    }

    public void RenderFrame()
    {
        while (Unused.TryDequeue(out var texture))
            Gpu?.FreeTexture(texture);
        BeforeRender.Raise();
        // Whatever comes on the screen has asked for its characters by now.
        GlyphAtlas.Current.Announce();
        if (Gpu is not null && Application.IsPaused && !Screen.IsCaptureAsked)
        {
            Gpu.SkipFrame();
            return;
        }
        if (IsBehindLaunchPicture && !Screen.IsCaptureAsked)
        {
            PreparePictures();
            return;
        }
        Gpu?.BeginFrame();
        // The loop goes by number, because a camera may switch others on or off while it draws.
        for (var i = 0; i < _cameras.Count; i++)
            Render(_cameras[i]);
        Overlay.Draw(this);
        Gpu?.EndFrame();
        Screen.GiveCaptures(this);
        UpdateVisible();
        Atlas.Current.StepFrame();
        if (Gpu is not null)
            Atlas.Current.UploadAhead(this, Gpu);
    }

    public void Render(Camera camera)
    {
        var picture = camera.Picture;
        if (picture.IsDrawing)
            return;
        picture.IsDrawing = true;
        try
        {
            Tell(camera, before: true);
            Draw(camera);
            Tell(camera, before: false);
        }
        finally
        {
            picture.IsDrawing = false;
        }
    }

    /// <summary>Notes that a renderer came into one more camera's view, or left one. The renderer is told after the frame has been drawn.</summary>
    public void ChangeViewers(Renderer renderer, int change)
    {
        renderer.Viewers += change;
        _changed.Add(renderer);
    }

    /// <summary>The target that a camera or a pass draws into: the number of the texture, 0 for the window, and the area in it.</summary>
    public (int Target, PixelArea Area) Aim(RenderTexture? target, PixelArea area)
    {
        if (target != null)
        {
            target.Use(this, Gpu!);
            return (target.Handle, area);
        }
        var screen = Screen.Area;
        return (0, area with { X = area.X + screen.X, Y = area.Y + screen.Y });
    }

    public void Draw(DrawList list, in Matrix4x4 view, RenderTexture? target, PixelArea area, Color? background)
    {
        foreach (var texture in list.Textures)
            texture.Use(this, Gpu!);
        foreach (ref readonly var batch in list.Batches)
            batch.Properties?.UseTextures(this, Gpu!);
        var (number, place) = Aim(target, area);
        Gpu!.Draw(list, view, number, place, background);
    }

    private static void Tell(Camera camera, bool before)
    {
        var components = camera.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (before)
                components[i].RaiseBeforeCamera();
            else
                components[i].RaiseAfterCamera();
    }

    private void Draw(Camera camera)
    {
        var view = camera.ViewProjection;
        var list = Look(camera, view);
        if (Gpu is not null)
            Draw(list, view, camera.Target, camera.PixelArea, camera.Background);
    }

    private void PreparePictures()
    {
        foreach (var camera in _cameras)
            foreach (var texture in Look(camera, camera.ViewProjection).Textures)
                (texture as AtlasPage)?.Prepare();
    }

    private DrawList Look(Camera camera, in Matrix4x4 view)
    {
        CollectRenderers();
        var picture = camera.Picture;
        if (picture.LastDrawn == 0)
            _drawn.Add(camera);
        picture.LastDrawn = Clock.Frame;
        picture.Update(this, camera, view);
        return picture.List;
    }

    private void CollectRenderers()
    {
        var world = Game.Current.World;
        if (_structureVersion == world.StructureVersion && _switchVersion == world.RenderersVersion)
            return;
        (_structureVersion, _switchVersion) = (world.StructureVersion, world.RenderersVersion);
        RenderersVersion++;
        _renderers.Clear();
        foreach (var scene in world.Scenes)
            foreach (var root in scene.RootList)
                root.CollectShown(_renderers);
    }

    private void UpdateVisible()
    {
        for (var i = _drawn.Count - 1; i >= 0; i--)
        {
            var picture = _drawn[i].Picture;
            if (picture.LastDrawn == Clock.Frame)
                continue;
            picture.Forget(this);
            picture.LastDrawn = 0;
            _drawn.RemoveAt(i);
        }
        // A component that is told may switch others on or off. They are told after the next frame.
        for (int i = 0, n = _changed.Count; i < n; i++)
            if (!_changed[i].IsDestroyed)
                _changed[i].UpdateVisible();
        _changed.Clear();
    }
}
