using Lumora.Data;

namespace Lumora.Heroine;

/// <summary>Parts of Nola's look that are given and put on together, as a story's card offers them.</summary>
public sealed class SkinSetData : SettingsAsset, ISkinModificator
{
    [Stored] private string _skin = "";
    [Stored] private List<BaseSkinItemData> _items = [];
    [Stored] private BaseSkinItemData _mainItem = null!;

    /// <summary>The set's id.</summary>
    public string Skin => _skin;
    public IReadOnlyList<BaseSkinItemData> Items => _items;
    /// <summary>The item whose icon stands for the set.</summary>
    public BaseSkinItemData MainItem => _mainItem;
    public BaseSkinIconFactory IconFactory => _mainItem.IconFactory;
    public BaseSkinIcon Icon => IconFactory.Get();

    public bool IsPurchased => _items.TrueForAll(IsOwned);
    public Currency EpisodeCurrency => _items is [var first, ..] ? first.EpisodeConfig.Currency : Currency.Unknown;
    /// <summary>What the set costs in a story. Items that the player owns cost nothing.</summary>
    public int EpisodePrice => _items.Sum(static item => IsOwned(item) ? 0 : item.EpisodeConfig.Price);
    public bool IsEpisodeFree => _items.TrueForAll(static item => item.EpisodeConfig.IsFree) || ConstantsConfig.EnableFreeSkinChoices;
    public bool IsEpisodeAd => _items.TrueForAll(static item => item.EpisodeConfig.IsAd);

    public void ApplyTo(SkinModificationBuilder builder) => _items.ForEach(builder.Change);

    private static bool IsOwned(BaseSkinItemData item) => SkinDataManager.IsSkinPurchased(item.Category, item.Skin);
}
