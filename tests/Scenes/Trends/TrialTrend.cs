using Lumora.Heroine;
using Lumora.MiniGames;

namespace Lumora.Scenes;

/// <summary>The figures of one trend video, as they stand on the page of the trend game, without the page.</summary>
internal sealed class TrialTrend
{
    // Nearer than on the page, so that faces can be judged on a strip of a 3:4 screen.
    private const float Size = 0.867f;
    private static readonly Vector3 Place = new(-1.33f, -10.1f, 5);

    private readonly string _name;
    private readonly SkeletonAnimation _nola;
    private readonly List<SkeletonAnimation> _others = [];

    /// <param name="name">As "Noodle/Slurp".</param>
    public TrialTrend(string name)
    {
        _name = name;
        var video = Videos.First(video => video.Animation == name);
        _nola = Stand(Resources.Load<SceneObject>("Characters/Nola/StoryNolaView")!.Copy(), 0);
        _nola.Data = Resources.Load<SkeletonData>("Characters/Nola/Trends");
        _nola.State.Event += (_, called) =>
        {
            if (called.Name != "skin_change")
                return;
            var look = SkinModificationBuilder.Current.Copy();
            foreach (var (category, id) in NolaSkinJson.FromJson(called.Text)!.Items)
                look.Change(category.Storage()!.Items.First(item => item.Skin == id));
            look.ApplyTo(_nola).Forget();
        };
        foreach (var tag in video.UsedSkeletons)
        {
            var figure = new SceneObject(tag);
            figure.Add<SkeletonAnimation>();
            _others.Add(Stand(figure, tag.EndsWith("Behind", StringComparison.Ordinal) ? 1 : -1));
            _others[^1].Data = Load<SkeletonData>(TikTokGameController.GetSkeletonDataAssetAddress(tag));
        }
    }

    public static IEnumerable<TikTokAnimationConfig.TikTokTrendVariation> Videos => TikTokStorage.AnimationConfigs.SelectMany(static trend => trend.Variations);

    public float Length => _nola.Skeleton.Data.FindClip(_name)!.Duration;

    /// <summary>In any outfit, also one that the game downloads.</summary>
    public async Task Dress(string outfit)
    {
        var look = SkinModificationBuilder.Current;
        look.Change(SkinCategory.Suit.Storage()!.Items.First(suit => suit.Name == outfit));
        await look.PreloadSkins(_nola, [.. Videos.First(video => video.Animation == _name).UsedSkins]);
        foreach (var category in (SkinCategory[])[SkinCategory.Suit, SkinCategory.Hair, SkinCategory.Lumora, SkinCategory.Nose])
            if (look.GetSkin(category) is { Length: > 0 } skin && _nola.Skeleton.Data.FindSkin(skin) is null)
                PoseSheet.FindSkin(skin).InjectSkin(_nola);
        await look.ApplyTo(_nola);
    }

    public void Play()
    {
        foreach (var figure in _others.Append(_nola))
            figure.SetAnimation(0, _name, false).SetMix(0);
    }

    /// <summary>From the working copy, also what the game downloads.</summary>
    public static T? Load<T>(string address) where T : EngineObject
    {
        var shipped = Resources.Load<T>(address);
        return shipped != null ? shipped : new AssetStore([new AssetFolder(Path.Combine(TrialContent.WorkingCopy, "Remote"))], Resources.Store).Load<T>(address);
    }

    private static SkeletonAnimation Stand(SceneObject figure, float depth)
    {
        figure.SetLayer(LayerHelper.Interactive, withChildren: true);
        figure.Transform.Position = Place + new Vector3(0, 0, depth);
        figure.Transform.LocalScale = new(Size, Size, 1);
        return figure.Get<SkeletonAnimation>()!;
    }
}
