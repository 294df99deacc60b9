using Lumora.House;

namespace Lumora.MiniGames;

/// <summary>
/// What Nola has set up in the room to film herself: a phone and a ring light. A duck looks into the phone while nothing is filmed. All of
/// it moves with the house.
/// </summary>
public sealed class TrendStudio : Component
{
    private const string Address = "MiniGames/Trends/Studio";
    /// <summary>How far right of the middle Nola stands while she films, in units. The phone needs the space to her left.</summary>
    private const float Right = 1.69f;
    /// <summary>The height at which Nola stands while she films, relative to the house's view.</summary>
    private const float Floor = -9.35f;
    /// <summary>The depth of the studio, nearer than everything in the house.</summary>
    private const float Depth = -22;
    /// <summary>The depth of the veil that frames the screen, between the house and the studio.</summary>
    private const float VeilDepth = -21.5f;
    private const float Breath = 0.03f, FlashTime = 0.45f;
    /// <summary>
    /// The width and height of the picture that the phone shows, in pixels. They are low, because the phone is small on every screen.
    /// </summary>
    private const int LensWidth = 152, LensHeight = 296;

    private static readonly int MainTexture = Shader.PropertyId("_MainTex");

    [Stored] private Transform _figures = null!, _veil = null!, _duck = null!, _lamp = null!, _phone = null!;
    [Stored] private SpriteRenderer _glow = null!, _screen = null!, _dot = null!, _burst = null!, _flash = null!;
    [Stored] private Sprite _duckScreen = null!, _duckBlinking = null!, _duckLooksDown = null!, _heartScreen = null!;
    [Stored] private Camera _lens = null!;
    [Stored] private Image _picture = null!;
    [Stored] private ParticleSystem _duckLikes = null!;
    [Stored] private SoundClip? _lightSound, _flashSound;

    private RenderTexture? _film;
    private float _lensSize;
    private bool _isWatchedByDuck;

    /// <summary>The parent of all figures, at the place of Nola's feet.</summary>
    public Transform Figures => _figures;
    /// <summary>The place of the phone in the world. Likes come out of it.</summary>
    public Vector3 Phone => _phone.Position;

    public static TrendStudio SetUp() => Resources.Load<SceneObject>(Address)!.Copy(HouseView.Instance!.Object).Get<TrendStudio>()!;

    /// <summary>Waits until the pictures of the studio have been drawn. The loading screen must stay up until then.</summary>
    public Task Drawn(CancellationToken token) =>
        Sprite.Drawn([.. AllBelow<SpriteRenderer>().Select(static piece => piece.Sprite).OfType<Sprite>(), _duckBlinking, _duckLooksDown, _heartScreen], token);

    /// <summary>Puts everything back as it was before filming: the duck is there, and looks into the phone.</summary>
    public void Reset()
    {
        StopFilming(_duckScreen);
        _duck.KillTweens();
        _duck.LocalPosition = _duck.LocalPosition with { X = 0, Y = 0 };
        _duck.LocalAngles = default;
        _duck.Object.SetActive(true);
        _duckLikes.Play();
        _isWatchedByDuck = true;
    }

    /// <summary>Puts the phone into its holder, and switches the light on.</summary>
    public void SwitchOn()
    {
        _lightSound.PlaySound();
        _phone.KillTweens();
        _phone.PunchScale(new(0.14f, 0.14f, 0), 0.4f);
        _lamp.KillTweens();
        _lamp.LocalScale = Vector3.One;
        _glow.Color = Color.White with { A = 0 };
        Tween.Alpha(() => _glow.Color, color => _glow.Color = color, 1, 0.5).With(Eases.OutQuad).EndWith(this);
        _lamp.ScaleTo(new Vector2(1 + Breath), 1.6).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
    }

    /// <summary>Lets the duck leave, and shows on the phone what its camera sees.</summary>
    public void StartFilming()
    {
        _isWatchedByDuck = false;
        _duckLikes.Stop();
        new Sequence()
            .Append(_duck.MoveLocalXTo(-10, 0.9).With(Eases.InQuad))
            .Join(_duck.MoveLocalYTo(0.45f, 0.15).With(Eases.OutQuad).Loop(6, LoopKind.Yoyo))
            .Join(_duck.TurnLocalTo(4, 0.15).With(Eases.InOutSine).Loop(6, LoopKind.Yoyo))
            .Call(() => _duck.Object.SetActive(false))
            .BindTo(_duck);
        Flare(0.5f);

        _film ??= RenderTexture.GetTemporary(LensWidth, LensHeight);
        _lens.Target = _film;
        _lens.Object.SetActive(true);
        _picture.Object.SetActive(true);
        _picture.Block.SetTexture(MainTexture, _film);
        _picture.MeshRenderer.SetProperties(_picture.Block);
        _dot.Color = Color.White;
        Tween.Alpha(() => _dot.Color, color => _dot.Color = color, 0.1f, 0.4).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo).BindTo(_dot);
    }

    /// <summary>Shows rays behind the phone, for a video that people like.</summary>
    public void Celebrate()
    {
        var rays = _burst.Transform;
        rays.Object.SetActive(true);
        (rays.LocalScale, rays.LocalAngles) = (new(0.4f, 0.4f, 1), default);
        rays.ScaleTo(Vector2.One, 0.35).With(Eases.OutBack);
        rays.TurnLocalTo(-14, 1.6).With(Eases.OutQuad);
    }

    /// <summary>Ends the filming with a flash, in which figures and things can disappear. If nobody likes the video, the duck is back.</summary>
    public void Cut(bool isLiked)
    {
        if (isLiked)
            StopFilming(_heartScreen);
        else
            Reset();
        _flashSound.PlaySound();
        _flash.KillTweens();
        _flash.Color = Color.White with { A = 0.85f };
        _flash.Object.SetActive(true);
        Tween.Alpha(() => _flash.Color, color => _flash.Color = color, 0, FlashTime).After(0.12).With(Eases.OutQuad).OnCompleted(() => _flash.Object.SetActive(false)).BindTo(_flash);
        Flare(1);
    }

    protected override void OnWake()
    {
        _lensSize = _lens.OrthographicSize;
        Transform.LocalPosition = new(Right, Floor, Depth);
        // The veil frames the screen, so it moves with the camera and not with the house.
        if (CameraManager.GetFlatCamera(LayerHelper.Interactive, true) is { } camera)
        {
            _veil.Parent = camera.Transform;
            _veil.LocalPosition = new(0, 0, VeilDepth - camera.Transform.Position.Z);
        }
        Fit();
        WatchDuck().Forget();
    }

    protected override void OnEnable() => ScreenUtility.ResolutionChanged += OnResolutionChanged;
    protected override void OnDisable() => ScreenUtility.ResolutionChanged -= OnResolutionChanged;

    protected override void OnDestroy()
    {
        if (_veil != null)
            _veil.Object.Destroy();
        RenderTexture.ReleaseTemporary(_film);
    }

    private void OnResolutionChanged(ScreenResolution resolution) => Fit();

    private void Fit()
    {
        Transform.SetLocalScaleXY(HouseFraming.AboveTrends.Stature);
        _lens.OrthographicSize = _lensSize * Transform.LocalScale.X;
    }

    private void StopFilming(Sprite screen)
    {
        _lens.Object.SetActive(false);
        _picture.Object.SetActive(false);
        _burst.Object.SetActive(false);
        _dot.KillTweens();
        _dot.Color = Color.White;
        _screen.Sprite = screen;
    }

    private void Flare(float strength)
    {
        var glow = _glow.Transform;
        glow.KillTweens();
        new Sequence()
            .Append(glow.ScaleTo(new Vector2(1 + strength), 0.1).With(Eases.OutQuad))
            .Append(glow.ScaleTo(Vector2.One, 0.5).With(Eases.InOutSine))
            .BindTo(glow);
    }

    private async Task WatchDuck()
    {
        while (true)
        {
            await Wait.Seconds(Chance.Range(1.4f, 3.2f), Alive);
            var looksDown = Chance.Value < 0.4f;
            if (_isWatchedByDuck)
                _screen.Sprite = looksDown ? _duckLooksDown : _duckBlinking;
            await Wait.Seconds(looksDown ? 1.1 : 0.13, Alive);
            if (_isWatchedByDuck)
                _screen.Sprite = _duckScreen;
        }
    }
}
