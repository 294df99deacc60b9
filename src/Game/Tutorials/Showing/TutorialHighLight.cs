namespace Lumora.Tutorials;

/// <summary>
/// Lets touches reach only what a lesson shows: the cameras take touches on the lesson's layer alone, and what the player may use is moved
/// there. The message boxes' camera draws that layer, in which only z decides what lies in front.
/// </summary>
public static class TutorialHighLight
{
    /// <summary>How far an object was moved and scaled, so that it looks the same through another camera.</summary>
    private readonly record struct Shift(Vector2 Move, float Scale);

    private const int Mask = 1 << LayerHelper.Tutorial;

    private static readonly Dictionary<SceneObject, Shift> Shifted = [];
    private static FlatCamera? _pageCamera, _popupCamera, _messageBoxCamera, _interactiveCamera;
    private static bool _isDimmed;
    private static BaseButton? _clicked;

    public static event Action<bool>? TutorialCameraChanged;

    /// <summary>The objects that a lesson has lit, in the order in which they were lit, each with its usual layer.</summary>
    public static OrderedDictionary<SceneObject, int> HighlightedObjects { get; } = [];

    public static FlatCamera? PageCamera => Find(ref _pageCamera, LayerHelper.Page);
    public static FlatCamera? PopupCamera => Find(ref _popupCamera, LayerHelper.Popup);
    public static FlatCamera? MessageBoxCamera => Find(ref _messageBoxCamera, LayerHelper.MessageBox);
    public static FlatCamera? InteractiveCamera => Find(ref _interactiveCamera, LayerHelper.Interactive);

    /// <summary>Whether touches reach only what a lesson has lit.</summary>
    public static bool IsTutorialCameraEnabled
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            TutorialCameraChanged.Raise(value);
        }
    }

    /// <summary>Whether a question of the game itself stands in front. Until it is answered, nothing else is lit.</summary>
    internal static bool IsDimmed
    {
        get => _isDimmed;
        set
        {
            if (_isDimmed == value)
                return;
            _isDimmed = value;
            foreach (var (thing, home) in HighlightedObjects)
                if (thing != null)
                    thing.SetLayer(value ? home : LayerHelper.Tutorial, withChildren: true);
        }
    }

    public static void SetTutorialCameraLayer()
    {
        foreach (var camera in (FlatCamera?[])[InteractiveCamera, PageCamera, PopupCamera, MessageBoxCamera])
            Touch(camera, Mask);
        if (MessageBoxCamera is { } screen)
            screen.ScreenCamera.CullingMask |= Mask;
        CameraManager.AddCameraRequest(HighlightedObjects, LayerHelper.MessageBox);
        IsTutorialCameraEnabled = true;
    }

    public static void ResetCameraLayer()
    {
        Touch(InteractiveCamera, 1 << LayerHelper.Interactive);
        Touch(PageCamera, 1 << LayerHelper.Page);
        Touch(PopupCamera, 1 << LayerHelper.Popup);
        Touch(MessageBoxCamera, 1 << LayerHelper.MessageBox);
        if (MessageBoxCamera is { } screen)
            screen.ScreenCamera.CullingMask &= ~Mask;
        CameraManager.RemoveCameraRequest(HighlightedObjects, LayerHelper.MessageBox);
        IsTutorialCameraEnabled = false;
    }

    public static void Highlight(params Component[] items)
    {
        foreach (var item in items)
            Highlight(item.Object, recursiveLayer: true);
    }

    public static void Highlight(SceneObject thing, bool recursiveLayer)
    {
        if (!HighlightedObjects.TryAdd(thing, thing.Layer))
        {
            Log.Warning($"[TutorialHighlight] GameObject {thing.Name} already highlighted.", thing);
            return;
        }
        if (thing.Layer == LayerHelper.Interactive)
            KeepPlace(thing);
        if (!IsDimmed)
            thing.SetLayer(LayerHelper.Tutorial, recursiveLayer);
    }

    public static void Unhighlight()
    {
        foreach (var (thing, layer) in HighlightedObjects.ToArray())
            if (thing != null)
                Return(thing, layer);
        HighlightedObjects.Clear();
        Shifted.Clear();
    }

    public static void Unhighlight(Component component) => Unhighlight(component.Object);

    public static void Unhighlight(SceneObject thing)
    {
        if (!HighlightedObjects.Remove(thing, out var layer))
            Log.Warning($"[TutorialHighlight] GameObject {thing.Name} is not highlighted.", thing);
        else if (thing != null)
            Return(thing, layer);
    }

    /// <summary>Lights a button for exactly one click. The callback runs before the button's own action.</summary>
    public static void SetTutorialButtonClick(BaseButton button, Action? onClicked)
    {
        Highlight(button.Object, recursiveLayer: true);
        // The button drops its handlers of <c>ClickOnce</c> after calling them, also one that a lesson's next step has just added.
        if (_clicked == button)
            button.Click += Subscribe;
        else
            button.ClickOnce += OnClick;

        void Subscribe()
        {
            button.Click -= Subscribe;
            button.ClickOnce += OnClick;
        }

        void OnClick()
        {
            if (HighlightedObjects.ContainsKey(button.Object))
                Unhighlight(button.Object);
            _clicked = button;
            onClicked.Raise();
            _clicked = null;
        }
    }

    /// <summary>Lights the open message box of a kind, so that it takes touches.</summary>
    public static void HighlightMessageBox<T>() where T : BaseMessageBox
    {
        if (BaseMessageBox.Get<T>() is { } box && !HighlightedObjects.ContainsKey(box.Object))
            Highlight(box);
    }

    /// <summary>Stops lighting a message box, unless it is already opening again for the next message.</summary>
    public static void UnhighlightMessageBox<T>() where T : BaseMessageBox
    {
        if (BaseMessageBox.Get<T>() is { ViewState: not ViewState.Opening } box && HighlightedObjects.ContainsKey(box.Object))
            Unhighlight(box);
    }

    /// <summary>Whether an object was lit itself. The parts of a lit object do not count.</summary>
    public static bool IsHighlighted(SceneObject thing) => HighlightedObjects.Count > 0 && HighlightedObjects.ContainsKey(thing);

    private static FlatCamera? Find(ref FlatCamera? camera, int layer) =>
        camera != null ? camera : camera = CameraManager.GetFlatCamera(layer, true);

    private static void Touch(FlatCamera? camera, int layers)
    {
        if (camera != null)
            camera.Get<UICamera>()?.AssignRaycastLayerMask(layers);
    }

    private static void Return(SceneObject thing, int layer)
    {
        thing.SetLayer(layer, withChildren: true);
        if (!Shifted.Remove(thing, out var shift))
            return;
        thing.Transform.Position -= new Vector3(shift.Move, 0);
        thing.Transform.LocalScale /= new Vector3(shift.Scale, shift.Scale, 1);
    }

    // The house is seen through a camera that glides and zooms, but the lesson through one that stands still, so the object is moved and scaled.
    private static void KeepPlace(SceneObject thing)
    {
        if (InteractiveCamera is not { } from || MessageBoxCamera is not { } to)
            return;
        var place = thing.Transform.Position;
        var seen = to.ScreenCamera.ScreenToWorld(from.ScreenCamera.WorldToScreen(place));
        var shift = new Shift((seen - place).AsVector2(), to.WorldSize2D.X / from.WorldSize2D.X);
        if (shift.Move.Length() < 0.01f && MathF.Abs(shift.Scale - 1) < 0.001f)
            return;
        Shifted[thing] = shift;
        thing.Transform.Position += new Vector3(shift.Move, 0);
        thing.Transform.LocalScale *= new Vector3(shift.Scale, shift.Scale, 1);
    }
}
