namespace Lumora.Events;

public sealed class SpawnThrowEventContent : EventContent
{
    [Stored] private AssetReference _popupReference = new(), _badgeReference = new();

    protected override AssetReference[] DownloadKeys => [_badgeReference, _popupReference];

    public Task<BaseEventButtonContent> GetBadgeContent(Transform parent) => LoadAddressableView<BaseEventButtonContent>(_badgeReference, parent);
    public Task<SpawnThrowEventPopupContent> GetPopupContent(Transform parent) => LoadAddressableView<SpawnThrowEventPopupContent>(_popupReference, parent);
}
