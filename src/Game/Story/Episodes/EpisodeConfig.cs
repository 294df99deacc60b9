using Lumora.Heroine;
using Lumora.Merge;

namespace Lumora.Story;

/// <summary>
/// The settings of one story, an episode or a chat on the phone. It also hosts the story's run, so that a story plays at most once at a time.
/// </summary>
public sealed partial class EpisodeConfig : SettingsAsset
{
    [Stored] private string _id = "";
    [Stored] private Person _person;
    [Stored] private AssetReference _sceneReference = new();
    [Stored] private AssetReference[] _dataReferences = [];
    [Stored] private string _splashId = "";
    [Stored] private SkinSetData[] _skinDataset = [];
    [Stored] private List<SkinSetData> _choiceSuitSkinDataset = [];
    [Stored] private CustomStoryStages? _customStoryStages;
    [Stored] private bool _isEpisode;
    [Stored] private AssetReference _bannerReference = new();
    [Stored] private AssetReference _bannerBlurredReference = new();

    public string Id => _id;
    public Person Person => _person;
    public AssetReference SceneReference => _sceneReference;
    /// <summary>The references to the stage data, in the order of play.</summary>
    public IReadOnlyList<AssetReference> DataReferences => _dataReferences;
    public string SplashId => _splashId;
    /// <summary>Whether the story is an episode. False for a chat.</summary>
    public bool IsEpisode => _isEpisode;
    public string TypeName => _isEpisode ? "regular" : "chat";
    public AssetReference BannerReference => _bannerReference;
    public AssetReference BannerBlurredReference => _bannerBlurredReference;

    /// <summary>The sets of looks that the story grants.</summary>
    public IReadOnlyList<SkinSetData> SkinDataset => _skinDataset;
    /// <summary>The sets of looks that the story's outfit stages offer.</summary>
    public IReadOnlyList<SkinSetData> ChoiceSuitSkinDataset => _choiceSuitSkinDataset;
    public HashSet<BaseSkinItemData> SkinItems => [.. _skinDataset.Concat(_choiceSuitSkinDataset).SelectMany(static set => set.Items)];

    public EpisodeConfigEntry? Config => EpisodeConfigs.GetConfig(_id);
    public MergeItemsReward? TokensReward => Config?.TokenRewards;
    public TokenInfo? ChoicesReward => Config?.ChoicesReward;
    public Currency RewardCurrency => PayingSlice?.RewardCurrency ?? Currency.Bucks;
    public int RewardAmount => PayingSlice?.RewardAmount ?? 0;
    public bool NeedReward => RewardAmount > 0;

    /// <summary>How often the story was started or taken back to a checkpoint, over all launches. Replays of one stage do not count.</summary>
    public int RestartCount
    {
        get => Preferences.GetInt(RestartCountKey, 0);
        set => Preferences.SetInt(RestartCountKey, value);
    }

    public bool HasRestartCount => Preferences.Has(RestartCountKey);

    private string RestartCountKey => "EpisodeConfig.StartCount." + _id;
    /// <summary>The slice of the story whose reward is paid. A run of the whole story pays the reward of the first slice.</summary>
    private EpisodeSlice? PayingSlice => Slices.ElementAtOrDefault(Math.Max(SliceIndex, 0));

    /// <summary>Finds one of the outfits on offer by the id of its set.</summary>
    public SkinSetData? GetSkin(string? skin) => _choiceSuitSkinDataset.Find(set => set.Skin == skin);

    /// <summary>
    /// Finds the extra set of items that comes with one of the outfits on offer, if the look contains that outfit. The extra set has the same
    /// position among the sets that the story grants.
    /// </summary>
    public SkinSetData? GetAdditionTo(SkinModificationBuilder look) =>
        _skinDataset.ElementAtOrDefault(_choiceSuitSkinDataset.FindIndex(set => set.Items.All(item => look.GetSkin(item.Category) == item.Skin)));

    protected override void OnRead()
    {
        if (string.IsNullOrEmpty(_id))
            Log.Error($"Episode ID is empty! ({Name})", this);
    }
}
