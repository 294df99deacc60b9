using Lumora.House;

namespace Lumora.Meta;

public sealed class RoomCollectionViewPlaceholder : BaseCollectionViewPlaceholder
{
    public Room Room { get; private set; }
    public int Tier { get; private set; }

    public void Init(Room room, int tier)
    {
        (Room, Tier) = (room, tier);
        LoadIfVisible();
    }

    /// <summary>The list has come to it: its card appears, and pays.</summary>
    public async Task OnScrollCompleted()
    {
        // A card that never comes holds it no longer than the album is open.
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        // Not behind the cover.
        await Wait.Until(() => View != null && !BasePopup.OpenInProgress, Alive);
        await ((RoomCollectionView)View!).OnScrollCompleted();
    }

    protected override BaseCollectionView Load()
    {
        var view = Take<RoomCollectionView>();
        view.Init(Room, Tier).Forget();
        return view;
    }
}
