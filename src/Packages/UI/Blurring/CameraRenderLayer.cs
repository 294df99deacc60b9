using Engine;

namespace Velmoran.UI;

/// <summary>The cameras that are drawn into the blurred picture in place of the screen.</summary>
/// <param name="cameras">All cameras that can be blurred, by the layer of their own object. The base camera is among them.</param>
public sealed class CameraRenderLayer(IReadOnlyDictionary<int, Camera> cameras)
{
    private const int Base = LayerHelper.Interactive;

    // In the order of drawing. A popup may be blurred after the message box above it.
    private readonly List<(int Layer, Camera Camera)> _taken = [];

    public bool NothingToRender => _taken.Count == 0;

    /// <summary>Whether nothing stays blurred when the given layer is removed.</summary>
    public bool IsLastLayer(int layer) => _taken.TrueForAll(t => t.Layer == layer);

    /// <summary>The camera that is drawn over all other blurred layers. Null when there are no others.</summary>
    public Camera? Top => _taken.Count > 1 && _taken[^1].Camera is var top && top != cameras[Base] ? top : null;

    /// <summary>Moves the camera of a layer from the screen into the blurred picture. The base camera stands in for one that is off.</summary>
    /// <returns>Whether the layer lies above others that were added before.</returns>
    public bool AddRenderLayer(int layer)
    {
        // A layer that was added before keeps its camera, which is off only for that reason.
        if (_taken.Exists(t => t.Layer == layer))
            return false;
        var camera = cameras.TryGetValue(layer, out var own) && own.Enabled ? own : cameras[Base];
        var above = _taken.FindIndex(t => t.Camera.Depth > camera.Depth);
        _taken.Insert(above < 0 ? _taken.Count : above, (layer, camera));
        camera.Enabled = false;
        cameras[Base].Enabled = false;
        return Top == camera;
    }

    public void RemoveRenderLayer(int layer)
    {
        var index = _taken.FindIndex(t => t.Layer == layer);
        if (index >= 0)
        {
            _taken[index].Camera.Enabled = true;
            _taken.RemoveAt(index);
        }
        cameras[Base].Enabled = NothingToRender;
    }

    /// <summary>Switches the cameras of the blurred layers off again, because popups that come and go below a message box switch theirs on.</summary>
    public void KeepOff()
    {
        foreach (var (_, camera) in _taken)
            camera.Enabled = false;
    }

    public void Render(RenderTexture texture) => Render(texture, _taken.Count);
    public void RenderBelowTop(RenderTexture texture) => Render(texture, _taken.Count - 1);

    /// <summary>Counts what the cameras saw last as visible in this frame, too, for frames that show the last picture again.</summary>
    public void KeepView()
    {
        cameras[Base].KeepView();
        foreach (var (_, camera) in _taken)
            camera.KeepView();
    }

    public static void Render(Camera camera, RenderTexture texture)
    {
        camera.Target = texture;
        camera.Render();
        camera.Target = null;
    }

    private void Render(RenderTexture texture, int count)
    {
        if (NothingToRender)
            return;
        Render(cameras[Base], texture);
        for (var i = 0; i < count; i++)
            if (_taken[i].Camera != cameras[Base])
                Render(_taken[i].Camera, texture);
    }
}
