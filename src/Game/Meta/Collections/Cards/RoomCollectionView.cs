using Lumora.Data;
using Lumora.House;
using Velmoran.AssetManagement;

namespace Lumora.Meta;

/// <summary>
/// The album's card for a room in one style. A picture with this furniture fills up over one of the room as it was found. Until both are loaded the
/// card shows the room's icon, and nothing is downloaded for a locked room.
/// </summary>
public sealed class RoomCollectionView : BaseCollectionView
{
    private const string Format = "Collections/Rooms/{0}_{1}";
    /// <summary>The angle of one turn of the spinner, in degrees.</summary>
    private const float SpinnerTurn = -360;
    /// <summary>The time of one turn of the spinner, in seconds.</summary>
    private const float SpinnerTime = 1;

    [Stored] private Image _brokenImage = null!, _normalImage = null!, _icon = null!;
    [Stored] private SceneObject _lock = null!;
    /// <summary>The spinner. Its parent holds all that is shown while the pictures load.</summary>
    [Stored] private Transform _loadingSpinner = null!;
    [Stored] private SceneObject _readyLight = null!;

    private Room _room;
    private int _tier;
    private Tween? _spinnerTween;

    /// <summary>Raised when a room has paid and its reward has flown away.</summary>
    public static event Action? RewardCollected;

    private int Max => HouseStorage.GetCommonFurnitureCount(_room);

    public async Task Init(Room room, int tier)
    {
        (_room, _tier) = (room, tier);
        SetTitle(room.Name(), room.NavigationIndex());
        var (reward, isCollected) = (CollectionsConfig.GetReward(room, tier), CollectionsDataManager.IsRoomRewardCollected(room, tier));
        // A room that has paid stays complete, also when it gets another piece of furniture.
        var (max, owned) = (Max, isCollected ? Max : HouseDataManager.GetPurchasedFurnitureCount(room, tier - 1));
        var isReady = CollectionsDataManager.IsRoomRewardReady(room, tier);
        // The last piece is counted when the list has scrolled to this card.
        ProgressBar.Init(isReady ? max - 1 : owned, max, reward, isCollected, GamePlacement.CollectionRoomReward);
        _readyLight.SetActive(isReady);
        _lock.SetActive(!room.IsUnlocked());
        _brokenImage.Object.SetActive(false);
        _normalImage.Object.SetActive(false);
        _icon.Object.SetActive(false);
        _normalImage.FillAmount = max > 0 ? ((float)owned / max).Clamp01() : 1;

        StartSpinner();
        if (room.Icon() is { } icon)
            Show(_icon, icon);
        if (await LoadPictures("Broken", $"Tier{tier}") is [var broken, var furnished])
        {
            _icon.Object.SetActive(false);
            Show(_brokenImage, broken);
            Show(_normalImage, furnished);
        }
        else if (!_icon.Object.Active)
        {
            return;
        }
        StopSpinner();
    }

    /// <summary>Pays the room's reward, if that is ready.</summary>
    public async Task OnScrollCompleted()
    {
        if (!CollectionsDataManager.IsRoomRewardReady(_room, _tier))
            return;
        _readyLight.SetActive(false);
        DataFolder.WriteTogether();
        await ProgressBar.UpdateValue(Max);
        RewardCollected.Raise();
    }

    protected override void OnWake() => ProgressBar.RewardCollected += () => CollectionsDataManager.OnRoomRewardCollected(_room, _tier);

    private static void Show(Image image, Sprite picture)
    {
        image.Sprite = picture;
        image.Object.SetActive(true);
    }

    /// <summary>Loads pictures of the room. Returns null for a locked room that is not on the device, and when the download fails.</summary>
    private async Task<List<Sprite>?> LoadPictures(params string[] states)
    {
        var use = Alive;
        if (!_room.IsUnlocked() && !await RoomsContentDownloader.IsDownloaded(_room).WaitAsync(use))
            return null;
        var addresses = states.Select(state => Format.Replace("{0}", _room.ToString()).Replace("{1}", state)).ToList();
        var content = new DownloadingHandler().Add(addresses.Select(static address => (AssetKey)address));
        await content.DownloadAsync().WaitAsync(use);
        if (content.State != DownloadingHandlerState.Completed)
            return null;
        List<Sprite> pictures = [];
        foreach (var address in addresses)
        {
            // The picture is composed of all that stands in the room, and no frame may wait for that.
            await Sprite.ReadAhead(address, () => Wait.NextFrame(use));
            if (await Assets.LoadAsync<Sprite>(address).WaitAsync(use) is not { } picture)
                return null;
            pictures.Add(picture);
        }
        await Sprite.Drawn(pictures, use);
        return pictures;
    }

    private void StartSpinner()
    {
        _loadingSpinner.Parent!.Object.SetActive(true);
        _spinnerTween?.Kill();
        _spinnerTween = _loadingSpinner.TurnBy(SpinnerTurn, SpinnerTime).Loop(-1);
    }

    private void StopSpinner()
    {
        _spinnerTween?.Kill();
        _loadingSpinner.Parent!.Object.SetActive(false);
    }
}
