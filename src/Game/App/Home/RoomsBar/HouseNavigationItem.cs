using Lumora.Data;
using Lumora.House;

namespace Lumora;

/// <summary>One room of the bar. For a locked room, tile, icon and lock are merged into one picture, so that they fade as one.</summary>
public sealed class HouseNavigationItem : ListElement, Velmoran.UI.IReleasable
{
    private const float AnimationDuration = 0.3f, FadeIncrement = 0.2f, FarAlpha = 0.5f, LockedNameAlpha = 0.6f;
    /// <summary>The distance from the room on show, in items, from which on an item lies beyond the ends of the bar.</summary>
    private const int OutOfSight = 2;
    private static readonly Vector2 SizeSmall = new(2.64f, 3.6f), SizeBig = new(3.15f, 3.6f);
    private static readonly int HideValueId = Shader.PropertyId("_HideValue"), TintId = Shader.PropertyId("_Tint");

    [Stored] private Image _icon = null!, _bgImage = null!, _lockImage = null!, _mergedImage = null!;
    [Stored] private SceneObject _imagesContainer = null!;
    [Stored] private BaseButton _button = null!;
    [Stored] private Text _header = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private TexturesMerger _merger = null!;
    [Stored] private Material _fadeMaterial = null!, _navBarMergeableMaterial = null!;
    [Stored] private StarsProgressBar _stars = null!;
    [Stored] private BaseUiAnimation _animation = null!, _lockAnimation = null!;

    private Material[] _materials = [];
    private Room _mergedRoom = Room.Placeholder;
    private Tween? _change, _unlockFade;
    /// <summary>How much of the outer side is faded (to the left below 0), the opacity of the picture, and the opacity of the name.</summary>
    private Vector3 _sideFade = new(0, 1, 1);

    public static event Action<Room>? StaticClick;

    public Room Room { get; private set; }
    public bool IsUnlocked { get; private set; }
    public float HideValue => _sideFade.X;

    public void SetRoom(Room room)
    {
        (Room, IsUnlocked) = (room, room.IsUnlocked());
        Name = room.ToString();
        _icon.Sprite = room.Icon();
        _header.Value = room.Name();
        _imagesContainer.SetActive(IsUnlocked);
        _stars.Object.SetActive(room.IsCompleted());
        _stars.SetValue(room.Rating(), ConstantsConfig.RoomRates.MaxRate);
        _imagesContainer.Transform.Opacity = _mergedImage.Transform.Opacity = 1;
        _mergedImage.Object.SetActive(!IsUnlocked);
        _animation.Hide();
        SetSize(SizeSmall);

        _fadeGroup.Texts.Clear();
        if (IsUnlocked)
        {
            _fadeGroup.Texts.Add(_header);
            _lockAnimation.Hide();
            return;
        }
        _header.SetAlpha(LockedNameAlpha);
        _lockAnimation.Show();
        Merge();
    }

    /// <param name="distance">The distance in items from the room on show. It is negative for rooms before that.</param>
    public void SetDistance(int distance, bool animated)
    {
        var (steps, isBig) = (Math.Abs(distance), distance == 0 && IsUnlocked);
        var size = isBig ? SizeBig : SizeSmall;
        var alpha = steps <= 1 ? 1 : FarAlpha;
        Vector3 fade = new(Math.Clamp(FadeIncrement * distance, -1, 1), alpha, steps < OutOfSight ? alpha : 0);
        _button.Collider!.Enabled = steps <= 1;
        _change?.Kill();

        if (animated)
        {
            _change = new Sequence()
                .Join(Tween.Vector(() => Size, SetSize, size, AnimationDuration).With(Eases.InOutSine))
                .Join(Tween.Vector(() => _sideFade, SetSideFade, fade, AnimationDuration))
                .EndWith(this);
            if (IsUnlocked)
                _animation.Switch(isBig, animated: true);
            return;
        }
        SetSize(size);
        SetSideFade(fade);
        if (isBig)
            _animation.Show();
        else if (IsUnlocked)
            _animation.Hide();
    }

    /// <summary>Fades from the merged picture of a locked room to its separate images, with the lock still on them.</summary>
    public void UnlockFade(float animationTime)
    {
        var (live, merged) = (_imagesContainer.Transform, _mergedImage.Transform);
        _imagesContainer.SetActive(true);
        live.Opacity = 0;
        _unlockFade?.Kill();
        _unlockFade = Tween.Progress(share => (live.Opacity, merged.Opacity) = (share, 1 - share), animationTime * 0.66f)
            .After(animationTime / 3)
            .OnCompleted(() => _mergedImage.Object.SetActive(false))
            .EndWith(this);
    }

    public Task DoUnlock()
    {
        if (IsUnlocked)
            return Task.CompletedTask;
        IsUnlocked = true;
        _fadeGroup.Texts.Add(_header);
        _fadeGroup.Fade(1, AnimationDuration, FadeElements.All);
        return _lockAnimation.DoHide(0);
    }

    public void OnReleased()
    {
        _change?.Kill();
        _unlockFade?.Kill();
    }

    protected override void OnWake()
    {
        _button.Click += () => StaticClick.Raise(Room);
        _materials = [new(_fadeMaterial), new(_navBarMergeableMaterial)];
        foreach (var image in _imagesContainer.AllBelow<Image>(true))
            image.Material = _materials[0];
        _mergedImage.Material = _materials[1];
    }

    private void SetSize(Vector2 size) => _button.Collider!.Size = (Size = size) with { Y = _button.Collider.Size.Y };

    private void SetSideFade(Vector3 fade)
    {
        _sideFade = fade;
        foreach (var material in _materials)
        {
            material.Properties.SetFloat(HideValueId, fade.X);
            material.Properties.SetColor(TintId, new(1, 1, 1, fade.Y));
        }
        _header.Transform.Opacity = fade.Z;
    }

    /// <summary>Merges the images of a locked room into one picture. Each keeps its place, so that nothing jumps when the separate images
    /// return.</summary>
    private void Merge()
    {
        if (_mergedRoom == Room)
            return;
        _mergedRoom = Room;
        var side = _mergedImage.Size.X;
        _merger.Merge([.. ((Image[])[_bgImage, _icon, _lockImage]).Where(static image => image.Sprite != null).Select(image => new TexturesMerger.SpriteMergeable(
            new Vector2(0.5f) + image.Transform.LocalPosition.AsVector2() / side, Math.Max(image.Size.X, image.Size.Y) / side, image.Sprite!))]);
    }
}
