namespace Lumora.Tutorials;

/// <summary>The dark mask of lessons, which covers the screen except for a hole over what the player should look at.</summary>
public sealed class TutorialMask : Component
{
    public enum MaskShape { Square = 0, Circle = 1, Triangle = 2, Ellipse = 3 }

    /// <summary>Place, size and shape of the mask's hole.</summary>
    public struct HighlightParams(Vector2 position, Vector2 size, bool withScale, MaskShape maskShape)
    {
        public Vector2 Position = position;
        /// <summary>The size of the mask's hole before it is multiplied and scaled. It is one unit larger than the constructor was given.</summary>
        public Vector2 Size = size + Vector2.One;
        /// <summary>Whether the whole mask closes in from a larger size while it appears.</summary>
        public bool WithScale = withScale;
        public MaskShape MaskShape = maskShape;
    }

    private const float ZoomedIn = 1.3f, HoleStretch = 0.15f, GrowthTime = 0.3f, Margin = 0.4f;
    /// <summary>The sides of the smallest hole, and the width of its golden rim, in units of the world.</summary>
    private const float Smallest = 1.8f, Rim = 0.1f;

    private static TutorialMask? _instance;

    [Stored] private TutorialMaskPlane _overlap = null!;
    [Stored] private float _showAlpha = 0.7f;
    [Stored] private float _showDuration = 0.5f;
    [Stored] private float _hideDuration = 0.3f;
    [Stored] private Sprite _squareMask = null!, _circleMask = null!, _triangleMask = null!, _ellipseMask = null!;

    private Tween? _change;
    /// <summary>Finds the place and size of the hole anew, or null if it was given once and for all.</summary>
    private Func<HighlightParams>? _fit;

    public static Vector3 BaseScale { get; } = new(2.3f);

    private static TutorialMask Instance => _instance != null ? _instance : Resources.Load<SceneObject>("Lessons/Mask")!.Copy().Get<TutorialMask>()!;

    /// <summary>What is seen through the mask's hole, without the usual margin. Null if nothing is dark.</summary>
    internal static Bounds? Lit
    {
        get
        {
            if (_instance == null || !_instance.Plane.Object.Active)
                return null;
            var (plane, slices) = (_instance.Plane, _instance._overlap.Slices);
            var size = new Vector2(Smallest) * plane.LocalScale.X / BaseScale.X + 2 * plane.LocalScale.X * slices - new Vector2(2 * Margin);
            return new(plane.Position, new(size, 0));
        }
    }

    private Transform Plane => _overlap.Transform;

    /// <summary>Darkens the screen except for a widget and a margin around it.</summary>
    public static Task Show(Element element) => ShowAround(() =>
    {
        element.RecalculateBounds();
        return element.Bounds;
    });

    /// <summary>Darkens the screen except for a widget, and follows the widget while it moves.</summary>
    public static Task ShowOn(Element element) => ShowOn(element, element.RecalculateBounds());

    public static Task ShowOn(Element element, Bounds thing, float margin = Margin) =>
        Show(Around(thing, margin, MaskShape.Square), element.Transform, HoleStretch, 1);

    /// <summary>Darkens the screen except for an area of the world and a margin around it. The smallest hole is 1.8 units wide and high.</summary>
    public static Task ShowAround(Bounds thing, float margin = Margin, MaskShape shape = MaskShape.Square) => Show(Around(thing, margin, shape), HoleStretch, 1);

    /// <summary>Darkens the screen except for a thing that is measured again when the window changes its shape.</summary>
    public static Task ShowAround(Func<Bounds> thing, float margin = Margin) => KeepTo(thing, margin, ShowAround(thing(), margin));

    /// <summary>Darkens the screen except for a popup's button and the texts beside it, which say where the button leads.</summary>
    public static Task ShowInvitation(BaseButton button)
    {
        var lit = button.Collider!.Bounds;
        foreach (var beside in button.Object.Parent!.Children)
            if (beside.ActiveSelf && beside.Get<Text>() is { Value.Length: > 0 } words)
                lit = lit.Enclose(words.Renderer.Bounds);
        // A clock may stand close above the texts, so the light is only widened at the sides.
        return ShowAround(new Bounds(lit.Center, lit.Size + new Vector3(0.6f, 0, 0)), margin: 0.1f);
    }

    /// <summary>
    /// Shows a hidden button, and darkens the screen around it. The hole has the button's full size from the start, while the button still grows.
    /// </summary>
    public static Task ShowWith(BaseButton button)
    {
        button.Show();
        var (place, size) = (button.Transform, button.Transform.LocalScale.X);
        var shown = ShowAround(button.Collider!.Bounds);
        place.SetLocalScaleXY(0);
        place.DOScaleXY(size, GrowthTime).With(Eases.OutBack);
        return shown;
    }

    /// <summary>Moves the mask's hole to another area of the world.</summary>
    public static Task MoveAround(Bounds thing, float margin = Margin, MaskShape shape = MaskShape.Square) => AddMask(Around(thing, margin, shape), HoleStretch);

    /// <summary>Moves the mask's hole to a thing that is measured again when the window changes its shape.</summary>
    public static Task MoveAround(Func<Bounds> thing, float margin = Margin) => KeepTo(thing, margin, MoveAround(thing(), margin));

    /// <summary>Darkens the screen except for a hole of any place, size and shape.</summary>
    /// <param name="multiplier">How far the hole's middle is stretched to each side, for each unit of the hole's size.</param>
    /// <param name="scaleModifier">The factor by which the whole plane is scaled.</param>
    public static Task Show(HighlightParams highlightMaskParams, float multiplier, float scaleModifier) =>
        Instance.DoShow(highlightMaskParams, multiplier, scaleModifier);

    /// <summary>Darkens the screen except for a hole that follows a parent, until that is destroyed or the mask is hidden.</summary>
    public static Task Show(HighlightParams highlightMaskParams, Transform parent, float multiplier, float scaleModifier)
    {
        var shown = Show(highlightMaskParams, multiplier, scaleModifier);
        Instance._overlap.Follow(parent);
        return shown;
    }

    /// <summary>Moves the mask's hole, and gives it another shape.</summary>
    public static Task AddMask(HighlightParams highlightMaskParams, float multiplier)
    {
        Instance.SetShape(highlightMaskParams.MaskShape);
        return Instance.Move(highlightMaskParams.Position, highlightMaskParams.Size, multiplier);
    }

    public static Task AddMask(Vector3 position, Vector2 size, float multiplier) => Instance.Move(position.AsVector2(), size, multiplier);

    /// <summary>Moves the mask together with what is seen through its hole, unless it finds its place itself.</summary>
    internal static void Shift(Vector2 way)
    {
        if (_instance != null && _instance._fit is null)
            _instance.Plane.Position += new Vector3(way, 0);
    }

    public static Task Hide() => _instance != null && _instance.Plane.Object.Active ? _instance.DoHide() : Task.CompletedTask;

    private static Task KeepTo(Func<Bounds> thing, float margin, Task shown)
    {
        Instance._fit = () => Around(thing(), margin, MaskShape.Square);
        return shown;
    }

    /// <summary>The hole around a thing. It ends before the edge of the screen, so that its whole rim can be seen.</summary>
    private static HighlightParams Around(Bounds thing, float margin, MaskShape shape)
    {
        var edge = new Vector2(8, 8f * Screen.Height / Screen.Width) - new Vector2(Rim);
        var from = Vector2.Clamp(thing.Min.AsVector2() - new Vector2(margin), -edge, edge);
        var to = Vector2.Clamp(thing.Max.AsVector2() + new Vector2(margin), -edge, edge);
        var size = Vector2.Max(to - from, new(Smallest));
        var place = Vector2.Clamp((from + to) / 2, size / 2 - edge, edge - size / 2);
        return new(place, (size - new Vector2(Smallest)) / (4.6f * HoleStretch) - Vector2.One, withScale: true, shape);
    }

    protected override void OnWake()
    {
        _instance = this;
        Object.KeepAcrossScenes();
        _overlap.SetAlpha(0);
        Plane.LocalScale = BaseScale;
    }

    protected override void OnEnable() => ScreenUtility.ResolutionChanged += OnResolutionChanged;
    protected override void OnDisable() => ScreenUtility.ResolutionChanged -= OnResolutionChanged;

    private void OnResolutionChanged(ScreenResolution resolution) => Reshaping.Follow(GoAlong, Alive).Forget();

    private void GoAlong()
    {
        if (_fit?.Invoke() is not { } hole)
            return;
        Plane.Position = new(hole.Position, Plane.Position.Z);
        _overlap.SetSize(hole.Size, HoleStretch);
    }

    private Task DoShow(HighlightParams hole, float multiplier, float scaleModifier)
    {
        Appear();
        Plane.Position = new(hole.Position, Plane.Position.Z);
        _overlap.SetSize(hole.Size, multiplier);
        SetShape(hole.MaskShape);
        var change = new Sequence().Join(_overlap.DOFade(_showAlpha, _showDuration).With(Eases.InOutSine));
        if (hole.WithScale)
        {
            var scale = BaseScale * scaleModifier;
            Plane.LocalScale = scale * ZoomedIn;
            change.Join(Plane.ScaleTo(scale, _showDuration).With(Eases.InOutSine));
        }
        return Play(change);
    }

    private Task Move(Vector2 position, Vector2 size, float multiplier)
    {
        Appear();
        return Play(new Sequence()
            .Join(_overlap.DOFade(_showAlpha, _showDuration).With(Eases.InOutSine))
            .Join(_overlap.DOSize(size, _showDuration, Eases.InOutSine, multiplier))
            .Join(Plane.MoveTo(new Vector3(position, 0), _showDuration).With(Eases.InOutSine)));
    }

    private void Appear()
    {
        _fit = null;
        _overlap.Follow(null);
        Plane.Object.SetLayer(LayerHelper.Tutorial, withChildren: true);
        Plane.Object.SetActive(true);
    }

    private async Task DoHide()
    {
        // What was lit may go back to its pool now.
        _fit = null;
        _overlap.Follow(null);
        // The lesson may end now, and outside of lessons its layer is not drawn.
        Plane.Object.SetLayer(LayerHelper.MessageBox, withChildren: true);
        var fade = new Sequence().Join(_overlap.DOFade(0, _hideDuration).With(Eases.OutSine));
        await Play(fade);
        // The dark has been shown again meanwhile.
        if (_change != fade || Plane == null)
            return;
        Plane.Object.SetLayer(LayerHelper.Tutorial, withChildren: true);
        Plane.Object.SetActive(false);
    }

    /// <summary>Plays a change of the mask in place of the last one. Whoever awaits that one goes on.</summary>
    private Task Play(Sequence change)
    {
        // The field changes first, because the code that awaits the old change runs within its end.
        var before = _change;
        _change = change;
        before?.Kill();
        return change.EndWith(this).Ended(Alive).DoneWith(Alive);
    }

    private void SetShape(MaskShape shape) => _overlap.SetTexture(shape switch
    {
        MaskShape.Ellipse => _ellipseMask,
        MaskShape.Triangle => _triangleMask,
        MaskShape.Circle => _circleMask,
        _ => _squareMask,
    });

}
