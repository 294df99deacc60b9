using Engine;

namespace Velmoran.UI;

/// <summary>The cameras that are drawn into the blurred picture in place of the screen.</summary>
/// <param name="cameras">All that may be, by the layer of their own object. The base camera is among them.</param>
public sealed class CameraRenderLayer(IReadOnlyDictionary<int, Camera> cameras)
{
    private const int Base = LayerHelper.Interactive;

    // In the order of drawing. A popup may come below a box that has taken its layer already.
    private readonly List<(int Layer, Camera Camera)> _taken = [];

    public bool NothingToRender => _taken.Count == 0;

    /// <summary>Whether nothing stays blurred when this layer goes.</summary>
    public bool IsLastLayer(int layer) => _taken.TrueForAll(t => t.Layer == layer);

    /// <summary>What is drawn over all other taken layers, if there are any.</summary>
    public Camera? Top => _taken.Count > 1 && _taken[^1].Camera is var top && top != cameras[Base] ? top : null;

    /// <summary>A camera that is off shows nothing that could be blurred; the base camera stands in for it.</summary>
    /// <returns>Whether the layer lies above others that were taken before.</returns>
    public bool AddRenderLayer(int layer)
    {
        // A layer that is taken already keeps its camera, which is off only for that reason.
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

    /// <summary>Popups that come and go below a box switch their camera on; it stays out of the screen all the same.</summary>
    public void KeepOff()
    {
        foreach (var (_, camera) in _taken)
            camera.Enabled = false;
    }

    public void Render(RenderTexture texture) => Render(texture, _taken.Count);
    public void RenderBelowTop(RenderTexture texture) => Render(texture, _taken.Count - 1);

    /// <summary>The last picture is shown once more.</summary>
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
