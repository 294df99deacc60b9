/*
 * Lists the popup's asset beside the badge for download, and loads that same asset under a given
 * parent.
 */
namespace Lumora.Events;

public sealed class SpawnThrowEventContent : EventContent
{
    [Stored] private AssetReference _popupReference = new();

    protected override AssetReference[] DownloadKeys => [BadgeReference, _popupReference];

    public Task<SpawnThrowEventPopupContent> GetPopupContent(Transform parent) => LoadAddressableView<SpawnThrowEventPopupContent>(_popupReference, parent);
}
