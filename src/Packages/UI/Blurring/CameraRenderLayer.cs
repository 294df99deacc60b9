using Engine;

namespace Velmoran.UI.FX;

/// <summary>The cameras that are drawn into the blurred picture in place of the screen.</summary>
/// <param name="cameras">All that may be, by the layer of their own object. The base camera is among them.</param>
public sealed class CameraRenderLayer(IReadOnlyDictionary<int, Camera> cameras)
{
    private const int Base = LayerHelper.Interactive;

    // In the order in which they were taken, which is the order of drawing.
    private readonly List<(int Layer, Camera Camera)> _taken = [];

    public bool NothingToRender => _taken.Count == 0;

    /// <summary>Whether nothing stays blurred when this layer goes.</summary>
    public bool IsLastLayer(int layer) => _taken.TrueForAll(t => t.Layer == layer);

    /// <summary>A camera that is off shows nothing that could be blurred; the base camera stands in for it.</summary>
    public void AddRenderLayer(int layer)
    {
        // A layer that is taken already keeps its camera, which is off only for that reason.
        if (_taken.Exists(t => t.Layer == layer))
            return;
        var camera = cameras.TryGetValue(layer, out var own) && own.Enabled ? own : cameras[Base];
        _taken.Add((layer, camera));
        camera.Enabled = false;
        cameras[Base].Enabled = false;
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

    /// <summary>Popups that come and go below a box switch their camera on; it stays out of the screen all the same.</summary>
    public void KeepOff()
    {
        foreach (var (_, camera) in _taken)
            camera.Enabled = false;
    }

    public void Render(RenderTexture texture)
    {
        if (NothingToRender)
            return;
        Render(cameras[Base], texture);
        foreach (var (_, camera) in _taken)
            if (camera.Object.Layer != Base)
                Render(camera, texture);
    }

    private static void Render(Camera camera, RenderTexture texture)
    {
        camera.Target = texture;
        camera.Render();
        camera.Target = null;
    }
}
