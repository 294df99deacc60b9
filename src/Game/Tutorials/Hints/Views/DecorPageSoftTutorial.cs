/*
 * Leads the player through a room while a lesson runs. Pin comes first: it points at the option
 * cards if the panel is shown, otherwise at the pin of a task the player can afford. Home gets its
 * turn only when Pin returns null.
 */
using Lumora.Data;
using Lumora.House;

namespace Lumora.Tutorials;

/// <summary>The hints of a room, shown only while a lesson runs: they lead through the room's tasks, and then home.</summary>
public sealed class DecorPageSoftTutorial : BasePageSoftTutorial<RoomPage>
{
    public DecorPageSoftTutorial()
    {
        RestartOnButtonClick = true;
        ActionsList = [Pin, Home];
    }

    protected override Func<BaseSoftTutorialAction?>[] ActionsList { get; }

    private bool IsAsked => TutorialController.IsRunning && Page is { IsTaskCompletionInProgress: false };

    protected override void Subscribe()
    {
        base.Subscribe();
        // While a completion is in progress both builders return null and ShowHint does not set
        // the delay again, so the end of the completion has to restart it.
        RoomPage.RoomTaskCompletionFinished += Restart;
    }

    protected override void UnSubscribe()
    {
        base.UnSubscribe();
        RoomPage.RoomTaskCompletionFinished -= Restart;
    }

    private BaseSoftTutorialAction? Pin()
    {
        if (!IsAsked)
            return null;
        if (Page!.Panel is { IsShowed: true } panel)
            return new DoPointDecorAction(panel.Transform,
                [.. panel.OptionButtons.Where(static card => card.IsActiveAndEnabled).Select(static card => (card.Button != null ? card.Button : card.PreviewButton).Transform)]);

        var slot = RoomPage.CurrentRoom;
        if (slot.Room.IsCompleted() || HouseStorage.GetRoomTasksPackData(slot.Room) is not { IsCompleted: false } || slot.RoomView == null)
            return null;
        return FindAffordable(slot.RoomView.GetCurrentPack()) is { Pin: var pin } ? PointAt(pin) : null;
    }

    /// <summary>The cheapest open task, if the player can pay for even its dearest option. Otherwise null.</summary>
    private static RoomTask? FindAffordable(TaskPack? pack)
    {
        var open = pack?.Tasks.Where(static task => !task.IsCompleted).ToList() ?? [];
        // Ties on MinPrice go to the lower MaxPrice: of 10 to 30 and 10 to 20 the second wins, and
        // price is 20.
        var price = open.Where(static task => task.IsDependsTaskCompleted)
            .Select(static task => task.Data.Price)
            .OrderBy(static price => price.MinPrice).ThenBy(static price => price.MaxPrice)
            .FirstOrDefault()?.MaxPrice;
        // Without such a task price is null, the comparison is false and Home follows. At a price
        // of 20, 20 Bucks are enough and 19 are not.
        return price <= PlayerDataManager.Bucks ? open.Find(task => task.Data.Price.MaxPrice == price) : null;
    }

    private BaseSoftTutorialAction? Home() => IsAsked ? PointAt(Page!.HomeButton) : null;
}
