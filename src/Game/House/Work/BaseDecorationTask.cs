using Lumora.Data;

namespace Lumora.House;

/// <summary>
/// A task that is a choice of furniture. The room page offers the options, tries them through this class and sells them. Option -1 is the empty spot.
/// </summary>
public abstract class BaseDecorationTask(IReadOnlyList<SelectableRoomObject> roomObjects) : RoomTask
{
    private int? _previewSkin;

    /// <summary>Raised when the player taps the task's pin.</summary>
    public static event Action<BaseDecorationTask>? Select;

    /// <summary>The object whose pictures the cards show.</summary>
    public SelectableRoomObject RoomObject => roomObjects[0];
    public MultipleTaskPrice Price => (MultipleTaskPrice)Data.Price;
    public int CurrentSkin => Result;
    /// <summary>The option that the room shows, which may only be tried.</summary>
    public int PreviewSkin => _previewSkin ?? CurrentSkin;

    protected override bool IsAvailableAfterTaskPackCompleted => true;

    public override bool IsEnoughWithDiscount(int discount) => AffordableTiers(discount).Any();

    /// <summary>The index of the last option that the player could pay at a discount in percent, or 0.</summary>
    public int MaxTierWithDiscount(int discount) => AffordableTiers(discount).LastOrDefault();

    public void SetPreviewSkin(int index)
    {
        foreach (var thing in roomObjects)
        {
            thing.SetSkin(index);
            if (PreviewSkin == -1 && !thing.HasBase)
                thing.Install();
            else
                thing.Change();
        }
        CompleteAction.OnComplete();
        _previewSkin = index;
    }

    /// <summary>Brings back the look that the room had before options were tried.</summary>
    public void ResetPreview(int index)
    {
        if (index == PreviewSkin)
            return;
        if (index >= 0)
        {
            SetPreviewSkin(index);
            return;
        }
        _previewSkin = index;
        ShowAtOnce(index);
        CompleteAction.OnReset();
    }

    protected override void PinOnClicked() => Select.Raise(this);
    protected override void OnCompleteInBackground(int result) => ShowAtOnce(result);
    protected override void OnResetInBackground() => ShowAtOnce(-1);

    protected override Task OnCompleteAsync(int result)
    {
        var wasEmpty = PreviewSkin == -1;
        _previewSkin = result;
        ShowAtOnce(result);
        return wasEmpty ? roomObjects.InstallAsync() : Task.WhenAll(roomObjects.Select(thing => RoomFlourish.Settle(thing, result)));
    }

    private void ShowAtOnce(int index)
    {
        foreach (var thing in roomObjects)
            thing.SetSkinInBackground(index);
    }

    private IEnumerable<int> AffordableTiers(int discount) => Enumerable.Range(0, Price.Price.Length)
        .Where(tier => PlayerDataManager.IsEnough(DiscountManager.PriceWithDiscount(Price.Price[tier], discount), Price.Currencies[tier]));
}

public sealed class DecorationTask(SelectableRoomObject roomObject) : BaseDecorationTask([roomObject]);

/// <summary>A choice of furniture for several pieces that always show the same option.</summary>
public sealed class DecorationsTask(IReadOnlyList<SelectableRoomObject> roomObjects) : BaseDecorationTask(roomObjects);
