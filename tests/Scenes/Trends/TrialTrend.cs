using Lumora.Heroine;
using Lumora.MiniGames;

namespace Lumora.Scenes;

/// <summary>The figures of one trend video, without the room and the telephone. They are nearer than in the game, so that faces can be
/// judged.</summary>
internal sealed class TrialTrend
{
    private const float Size = 0.867f;
    private static readonly Vector3 Place = new(-1.33f, -10.1f, 5);

    private readonly TikTokAnimationConfig.TikTokTrendVariation _video;
    private readonly NolaTikTokSkeleton _nola;
    private readonly List<TikTokSkeleton> _cast = [];

    public TrialTrend(TikTokAnimationConfig.TikTokTrendVariation video)
    {
        _video = video;
        _nola = Stand<NolaTikTokSkeleton>("Nola", 0);
        foreach (var tag in video.UsedSkeletons)
            Stand<TikTokSkeleton>("Common", tag.EndsWith("Behind", StringComparison.Ordinal) ? 1 : -1)
                .SetSkeletonDataAsset(Load<SkeletonData>(TikTokGameController.GetSkeletonDataAssetAddress(tag)));
        _cast.ForEach(static figure => figure.Init());
        // Nola poses as she does while the player chooses.
        _nola.Skeleton.SetAnimation(0, "Posing", loop: true);
    }

    public static IEnumerable<TikTokAnimationConfig.TikTokTrendVariation> Videos => TikTokStorage.AnimationConfigs.SelectMany(static trend => trend.Variations);

    public float Length => _nola.Skeleton.Skeleton.Data.FindClip(_video.Animation)!.Duration;

    /// <summary>Dresses Nola in any outfit, including those that the game downloads.</summary>
    public async Task Dress(string outfit)
    {
        var look = SkinModificationBuilder.Current;
        look.Change(SkinCategory.Suit.Storage()!.Items.First(suit => suit.Name == outfit));
        foreach (var category in (SkinCategory[])[SkinCategory.Suit, SkinCategory.Hair, SkinCategory.Lumora, SkinCategory.Nose])
            if (look.GetSkin(category) is { Length: > 0 } skin && _nola.Skeleton.Skeleton.Data.FindSkin(skin) is null)
                PoseSheet.FindSkin(skin).InjectSkin(_nola.Skeleton);
        await _nola.SetSkin(look);
        await _nola.PreloadSkins(_video.UsedSkins, Game.Running);
    }

    /// <summary>Plays the video, and is done with its last picture, which stays.</summary>
    public Task Play() => Task.WhenAll(_cast.Select(figure => figure.PlayAnimation(_video.Animation)));

    public SoundClip Sound => Load<SoundClip>(TikTokGameController.GetSoundAddress(_video.Animation));

    public void Remove() => _cast.ForEach(static figure => figure.Object.Destroy());

    /// <summary>Loads an asset. Those that the game downloads are read from the working copy.</summary>
    private static T Load<T>(string address) where T : EngineObject
    {
        var asset = Resources.Load<T>(address);
        return asset != null ? asset : new AssetStore([new AssetFolder(Path.Combine(TrialContent.WorkingCopy, "Remote"))], Resources.Store).Load<T>(address)
            ?? throw new FileNotFoundException($"There is no {typeof(T).Name} {address}");
    }

    private T Stand<T>(string prefab, float depth) where T : TikTokSkeleton
    {
        var figure = Resources.Load<SceneObject>(TikTokGameController.GetPrefabAddress(prefab))!.Copy().Get<T>()!;
        figure.Transform.Position = Place + new Vector3(0, 0, depth);
        figure.Transform.SetLocalScaleXY(Size);
        _cast.Add(figure);
        return figure;
    }
}
