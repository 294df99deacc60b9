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

    /// <summary>Waits for the card, after the list has scrolled to it, and lets it pay its reward.</summary>
    public async Task OnScrollCompleted()
    {
        // Should the card never come, input is blocked only until the album closes.
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        // The reward must not fly while the album's cover still hides the page.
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
