using Lumora.Heroine;
using Lumora.Story;

namespace Lumora.MiniGames;

/// <summary>A film of some seconds: a set, and a screenplay with the one shot "Clip". A <see cref="VideoPlayer"/> shows copies of it.</summary>
[Needs(typeof(Cast)), Needs(typeof(ChoicesCameraController))]
public sealed class VideoClip : Component
{
    /// <summary>What Nola wears in the clip, over her own look. Null if she wears only that.</summary>
    [Stored] private SkinSetData? _look;
    [Stored] private StoryNolaView _nola = null!;
    [Stored] private GroupStageAnimations _figures = null!;
    [Stored] private Transform _view = null!;
    [Stored] private List<BaseParallaxElement> _parallaxes = [];

    private bool _isOn;

    private Staging Staging => Get<Cast>()!.Staging ?? throw new InvalidOperationException($"The clip {Name} has no screenplay");
    private Shot Film => Staging.FindShot(Shot.Clip) ?? throw new InvalidOperationException($"The screenplay of {Name} has no shot {Shot.Clip}");
    private ChoicesCameraController Camera => Get<ChoicesCameraController>()!;

    public float Length => Film.Length;

    /// <summary>The sounds of the clip, which all begin with it: effects, and loops of music and ambience.</summary>
    internal (SoundClip? Effects, SoundClip? Music, SoundClip? Ambience) Sounds => (Film.Sound, Staging.Music, Staging.Ambience);

    internal float Time
    {
        get => _figures.Animations[0].Skeleton.State.GetCurrent(0)?.Time ?? 0;
        set
        {
            foreach (var figure in _figures.Animations)
                figure.Skeleton.State.GetCurrent(0)!.Time = value;
        }
    }

    /// <summary>The folders in which the pictures of the clip lie.</summary>
    internal IEnumerable<string> Folders => Pictures.Select(AssetStore.AddressOf).OfType<string>()
        .Where(static address => Array.Exists(StorySceneLoader.PictureFolders, root => address.StartsWith(root + "/", StringComparison.Ordinal)))
        .Select(static address => address[..address.LastIndexOf('/')]).Distinct();

    private IEnumerable<Sprite> Pictures => AllBelow<SpriteRenderer>().Select(static piece => piece.Sprite).OfType<Sprite>().Concat(Staging.AllPictures);

    /// <summary>Prepares all pictures and sounds, and waits for the pictures. Call this on the template.</summary>
    internal Task PreparePictures(CancellationToken token)
    {
        foreach (var sound in (SoundClip?[])[Sounds.Effects, Sounds.Music, Sounds.Ambience])
            if (sound != null)
                sound.Prepare();
        return Sprite.Drawn(Pictures, token);
    }

    /// <summary>Dresses Nola for the clip. Call this on a copy.</summary>
    public Task Dress()
    {
        var look = SkinModificationBuilder.Current.Copy();
        if (_look != null)
            _look.ApplyTo(look);
        return look.ApplyTo(_nola.Get<SkeletonAnimation>()!);
    }

    public void Begin()
    {
        Camera.Init();
        _parallaxes.ForEach(layer => layer.InitCamera(Camera));
        _figures.Init();
        _isOn = true;
    }

    /// <summary>Ends the clip, and puts the camera back for whoever uses the screen next.</summary>
    public void End()
    {
        if (_isOn)
            Camera.Reset();
        _isOn = false;
    }

    // This runs after the cast has moved the figure that stands for the camera.
    protected override void OnLateUpdate()
    {
        if (!_isOn)
            return;
        Camera.Position = new(_view.Position.AsVector2(), 0);
        Camera.SetZoomFactor(1 / _view.LocalScale.X);
        foreach (var layer in _parallaxes)
            layer.SetPosition(_view.Position.AsVector2());
    }
}
