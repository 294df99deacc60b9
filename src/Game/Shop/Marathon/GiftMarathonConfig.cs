using System.Globalization;
using Lumora.Localization;

namespace Lumora.Shop;

/// <summary>The settings of the gift marathon: its time, its free gifts and its pictures. The paid gifts stand in the catalogue.</summary>
public sealed class GiftMarathonConfig : JsonSingletonConfigAsset<GiftMarathonConfig>, IReadFromFile
{
    public sealed class GiftViewData
    {
        public Color32 Color;
        public Sprite Sprite = null!;
    }

    [Stored, KeepOnOverwrite] private Sprite _defaultCover = null!;
    [Stored, KeepOnOverwrite] private SerializedDictionary<string, GiftViewData> _covers = [];
    [Stored] private string _titleKey = "";
    [Stored] private int _durationHours;
    [Stored] private DayOfWeek _dayOfWeek;
    [Stored] private string _startTime = "";
    [Stored] private string _headerBanner = "";
    /// <summary>The product ids of the paid gifts. Nothing reads them at present.</summary>
    [Stored] private string[] _giftProductIds = [];
    [Stored] private GiftReward[] _giftRewards = [];

    public string Title => TextLocalization.GetTranslations(_titleKey);
    public int DurationHours => _durationHours;
    public DayOfWeek DayOfWeek => _dayOfWeek;
    /// <summary>The local time of day at which the marathon opens, or midnight when the setting cannot be read.</summary>
    public TimeSpan StartTime => DateTimeOffset.TryParse(_startTime, CultureInfo.InvariantCulture, out var time) ? time.TimeOfDay : TimeSpan.Zero;
    public string HeaderBanner => _headerBanner;

    /// <summary>All gifts of the chain, paid and free, by number.</summary>
    public List<IGift> GetGifts() => [.. PurchaseConfig.Products.OfType<IGift>().Concat(_giftRewards).OrderBy(static gift => gift.Number)];
    public IGift? GetGiftByNumber(int number) => GetGifts().Find(gift => gift.Number == number);
    public string? GetGiftProductId(int index) => _giftProductIds.ElementAtOrDefault(index);

    public void OnAfterDeserialize() => _ = SettingsTime.Hours(_durationHours);

    public Sprite GetCover(string id) => _covers.TryGetValue(id, out var cover) ? cover.Sprite : _defaultCover;
    public Color32 GetColor(string id) => _covers.TryGetValue(id, out var cover) ? cover.Color : new(255, 255, 255, 255);
}
