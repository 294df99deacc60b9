using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Knows the cameras that take part in input, the topmost first, and finds what lies under a point of the screen.</summary>
public static class CameraManager
{
    private static readonly BoxCollider2D[] OneCollider = new BoxCollider2D[1];
    private static Dictionary<int, HashSet<object>>? _cameraRenderRequest;

    public static event Action<Camera>? CameraAdded;
    public static event Action<Camera>? CameraRemoved;

    public static List<UICamera> Cameras { get; } = [];
    /// <summary>The cameras by the layer of their own object.</summary>
    public static Dictionary<int, UICamera> UICameras { get; } = [];
    public static RaycastType LastRaycastType { get; private set; }

    /// <summary>The objects that need the camera of the popups or of the message boxes to draw, by the layer of that camera.</summary>
    public static Dictionary<int, HashSet<object>> CameraRenderRequest =>
        _cameraRenderRequest ??= new() { [LayerManager.Popup] = [], [LayerManager.MessageBox] = [] };

    /// <param name="useObjectLayer">Whether to look for the camera whose own object is on the layer, in place of one that draws the layer.</param>
    public static UICamera? GetUiCamera(int layer, bool useObjectLayer)
    {
        foreach (var camera in Cameras)
            if (useObjectLayer ? camera.Object.Layer == layer : (camera.HostCamera.CullingMask & 1 << layer) != 0)
                return camera;
        return null;
    }

    public static Camera? GetCamera(int layer, bool useObjectLayer) => GetUiCamera(layer, useObjectLayer)?.HostCamera;
    public static Camera? GetCamera(SceneObject sceneObject, bool useObjectLayer) => GetCamera(sceneObject.Layer, useObjectLayer);
    public static FlatCamera? GetFlatCamera(int layer, bool useObjectLayer) => GetUiCamera(layer, useObjectLayer)?.Camera;
    public static FlatCamera? GetFlatCamera(SceneObject sceneObject, bool useObjectLayer) => GetFlatCamera(sceneObject.Layer, useObjectLayer);

    internal static void RegisterCamera(UICamera camera)
    {
        var layer = camera.Object.Layer;
        if (!UICameras.TryAdd(layer, camera))
        {
            Log.Error($"[CameraManager] Layer {layer} has a camera already: {UICameras[layer].Name}", camera);
            return;
        }
        Cameras.Add(camera);
        Cameras.Sort(static (a, b) => b.HostCamera.Depth.CompareTo(a.HostCamera.Depth));
        CameraAdded.Raise(camera.HostCamera);
        if (DrawsOnRequest(layer))
            camera.HostCamera.Enabled = CameraRenderRequest[layer].Count > 0;
    }

    internal static void UnRegisterCamera(UICamera camera)
    {
        if (!Cameras.Remove(camera))
            return;
        UICameras.Remove(UICameras.First(c => ReferenceEquals(c.Value, camera)).Key);
        CameraRemoved.Raise(camera.HostCamera);
    }

    /// <summary>Finds what lies under a point of the screen. The first camera that hits anything decides, as it hides all lower ones.</summary>
    public static RaycastResult Raycast(Vector2 screenPos)
    {
        foreach (var camera in Cameras)
            if (camera.Raycast(screenPos) is { IsValid: true } result)
                return result;
        return RaycastResult.Empty;
    }

    /// <summary>Returns the component of the first collider under the point, or null if the collider has none of that type.</summary>
    public static T? Raycast2D<T>(Vector2 screenPos) where T : class
    {
        foreach (var camera in Cameras)
        {
            var point = camera.HostCamera.ScreenToWorld(new(screenPos, 0));
            if (Colliders.At(new(point.X, point.Y), camera.FilteredMask, OneCollider) == 0)
                continue;
            LastRaycastType = RaycastType.Physics2D;
            return OneCollider[0].Get<T>();
        }
        return null;
    }

    public static Vector3 GetWorldPosition(int layer, Vector2 screenPos) => CameraThatDraws(layer).ScreenToWorld(new(screenPos, 0));
    public static Vector3 GetScreenPosition(int layer, Vector3 worldPosition) => CameraThatDraws(layer).WorldToScreen(worldPosition);

    /// <summary>The size of the view in units of the world, for a camera that stands before the origin.</summary>
    public static Vector3 GetScreenSizeInWorldPoints(int layer) =>
        GetWorldPosition(layer, new(Screen.Width, Screen.Height)) * new Vector3(2, 2, 1);

    /// <summary>Keeps the camera of a layer drawing until the owner removes the request.</summary>
    public static void AddCameraRequest(object owner, int layer)
    {
        if (CameraRenderRequest.TryGetValue(layer, out var owners))
        {
            owners.Add(owner);
            SwitchCamera(layer, true);
        }
    }

    public static void AddCameraRequest(SceneObject sceneObject) => AddCameraRequest(sceneObject, sceneObject.Layer);
    public static void AddCameraRequest(Component component) => AddCameraRequest(component, component.Object.Layer);

    public static void RemoveCameraRequest(object owner, int layer)
    {
        if (CameraRenderRequest.TryGetValue(layer, out var owners) && owners.Remove(owner) && owners.Count == 0)
            SwitchCamera(layer, false);
    }

    public static void RemoveCameraRequest(SceneObject sceneObject) => RemoveCameraRequest(sceneObject, sceneObject.Layer);
    public static void RemoveCameraRequest(Component component) => RemoveCameraRequest(component, component.Object.Layer);

    public static void UpdateCameraMatrix() => Cameras.ForEach(static c => c.UpdateCameraMatrix());
    public static void UpdateCameraMatrix(int width, int height) => UpdateCameraMatrix(new(width, height));
    public static void UpdateCameraMatrix(ScreenResolution resolution) => Cameras.ForEach(c => c.UpdateCameraMatrix(resolution));

    private static bool DrawsOnRequest(int layer) =>
        (layer == LayerManager.Popup && Config.DisableCameraWhenAllPopupsClosed)
        || (layer == LayerManager.MessageBox && Config.DisableCameraWhenAllMessageBoxClosed);

    private static void SwitchCamera(int layer, bool on)
    {
        if (!DrawsOnRequest(layer))
            return;
        if (UICameras.TryGetValue(layer, out var camera))
            camera.HostCamera.Enabled = on;
        else
            Log.Warning($"[CameraManager] No camera on layer {layer} to switch {(on ? "on" : "off")}");
    }

    private static Camera CameraThatDraws(int layer) =>
        GetCamera(layer, false) ?? throw new InvalidOperationException($"No camera draws layer {layer}");
}
