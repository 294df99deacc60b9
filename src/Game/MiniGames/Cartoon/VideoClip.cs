using Lumora.Heroine;
using Lumora.Story;

namespace Lumora.MiniGames;

/// <summary>A film of some seconds: a set, and a screenplay with the one shot "Clip". A <see cref="VideoPlayer"/> shows copies of it.</summary>
[Needs(typeof(Cast)), Needs(typeof(ChoicesCameraController))]
public sealed class VideoClip : Component
{
    /// <summary>What the heroine wears in it, over her own look.</summary>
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

    /// <summary>What is heard from its first second on: effects, and loops of music and of the place.</summary>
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

    /// <summary>Where its pictures lie.</summary>
    internal IEnumerable<string> Folders => Pictures.Select(AssetStore.AddressOf).OfType<string>()
        .Where(static address => Array.Exists(StorySceneLoader.PictureFolders, root => address.StartsWith(root + "/", StringComparison.Ordinal)))
        .Select(static address => address[..address.LastIndexOf('/')]).Distinct();

    private IEnumerable<Sprite> Pictures => AllBelow<SpriteRenderer>().Select(static piece => piece.Sprite).OfType<Sprite>().Concat(Staging.AllPictures);

    /// <summary>For the template: has its pictures drawn and its sounds rendered, and waits for the pictures.</summary>
    internal Task PreparePictures(CancellationToken token)
    {
        foreach (var sound in (SoundClip?[])[Sounds.Effects, Sounds.Music, Sounds.Ambience])
            if (sound != null)
                sound.Prepare();
        return Sprite.Drawn(Pictures, token);
    }

    /// <summary>For a copy: done when the heroine is dressed.</summary>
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

    /// <summary>Whoever shows the screen next finds the camera as it was.</summary>
    public void End()
    {
        if (_isOn)
            Camera.Reset();
        _isOn = false;
    }

    // After the cast, which has placed the camera's figure.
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
