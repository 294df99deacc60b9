namespace Lumora.Events;

/// <summary>The pictures and templates of each flower event, by the event's id.</summary>
public sealed class CurrencyFarmingEventContentConfig : SingletonConfigAsset<CurrencyFarmingEventContentConfig>
{
    [Stored] private SerializedDictionary<string, CurrencyFarmingEventContent> _contents = [];

    public static SerializedDictionary<string, CurrencyFarmingEventContent> Contents => Instance._contents;
}

public sealed class CurrencyFarmingEventContent : EventContent
{
    [Stored] private AssetReference _startPopupReference = new(), _infoPopupReference = new(), _finishPopupReference = new();
    [Stored] private SerializedDictionary<int, Sprite> _currencySpritesPerLevel = [];

    /// <summary>The pictures of the flowers, by their level. They are part of the game, because the board needs them at once.</summary>
    public SerializedDictionary<int, Sprite> CurrencySpritesPerLevel => _currencySpritesPerLevel;

    protected override AssetReference[] DownloadKeys => [BadgeReference, _infoPopupReference, _startPopupReference, _finishPopupReference, .. base.DownloadKeys];

    public Task<CurrencyFarmingEventInfoPopupContent> GetInfoPopupContent(Transform parent) => LoadAddressableView<CurrencyFarmingEventInfoPopupContent>(_infoPopupReference, parent);
    public Task<CurrencyFarmingEventStartPopupContent> GetStartPopupContent(Transform parent) => LoadAddressableView<CurrencyFarmingEventStartPopupContent>(_startPopupReference, parent);
    public Task<CurrencyFarmingEventFinishedPopupContent> GetFinishPopupContent(Transform parent) => LoadAddressableView<CurrencyFarmingEventFinishedPopupContent>(_finishPopupReference, parent);
}
