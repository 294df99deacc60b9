/*
 * Lets the player do up the current room, and pictures the room page before the work, with a card
 * selected, and after it. Play takes the job from HousePlay.Affordable and does one step per call,
 * picking it from what the page shows at that moment, so a job needs several calls. The steps lead
 * to the right part of the room, then to the task's pin, then to a card and its price. Disorder
 * checks the pins and the furniture against the state of the tasks.
 */
using Lumora.Data;
using Lumora.House;

namespace Lumora.Playthrough;

public sealed class RoomScreen : KnownScreen<RoomPage>
{
    private static RoomPage Page => BasePage.GetPage<RoomPage>()!;
    private static bool IsBusy => Page.IsTaskCompletionInProgress || SensiblePlayer.IsHeldUp;
    /// <summary>
    /// Empty while the room has no view yet, so Disorder then finds no pins to check.
    /// </summary>
    private static IEnumerable<RoomTask> Tasks => RoomPage.CurrentRoom.RoomView?.TaskPacks.SelectMany(static pack => pack.Tasks) ?? [];

    public override async Task Show(Tour tour)
    {
        var she = tour.She;
        // The money comes first, so that the player can afford work in the room.
        PlayerDataManager.Receive(900, Currency.Bucks, GamePlacement.RoomPage_ProgressionReward, CurrencyBarUpdateType.ApplyInstantly);
        await she.PlayUntil(static () => SensiblePlayer.Facing is RoomPage);
        await tour.Picture<RoomPage>();
        // Stops in the middle of a job, with the cards open and one selected; the next PlayUntil
        // carries on from there until the panel is gone.
        await she.PlayUntil(static () => SensiblePlayer.Facing is RoomPage && Page.Panel is { IsShowed: true, SelectedItem: not null });
        await tour.Picture<RoomPage>("cards");
        await she.PlayUntil(static () => SensiblePlayer.Facing is RoomPage && !Page.Panel.IsShowed && !IsBusy);
        await tour.Picture<RoomPage>("furnished");
    }

    public override IEnumerable<string> Disorder()
    {
        if (Page.IsTaskCompletionInProgress)
            yield return "a task's completion goes on";
        // While the cards are open a piece of furniture may rightly show a style that is only
        // tried, so the checks wait until they are closed.
        if (Page.Panel.IsShowed)
            yield break;
        // With no current pack, the pin of any available task should be shown. With one, an
        // available task of another pack must have its pin hidden, and is reported if it is shown.
        var pack = RoomPage.CurrentTaskPack;
        foreach (var task in Tasks)
        {
            if (task.Pin.IsShown != (task.IsAvailablePin && (pack is null || pack == task.TaskPack)))
                yield return $"the pin of {task.Id} is {(task.Pin.IsShown ? "shown" : "missing")}";
            if (task is BaseDecorationTask furniture && furniture.PreviewSkin != furniture.Result)
                yield return $"{task.Id} shows what was only tried";
        }
    }

    protected override async Task Play(SensiblePlayer she, RoomPage view)
    {
        // The order of the branches matters: missions and a busy page come before any work, and
        // open cards are dealt with before moving about. To restyle something in part 1 while
        // CurrentStickIndex is 0, one call taps the right arrow, the next the pin, the next the
        // card of the wanted style, and a later one its price.
        if (MissionPlay.IsChoosing)
            await MissionPlay.Choose(she);
        else if (IsBusy)
            await SensiblePlayer.Await("The room page stays busy", () => SensiblePlayer.Facing != view || !IsBusy);
        else if (HousePlay.Affordable is not { } job || job.Task.Room != RoomPage.CurrentRoom.Room)
            await she.Leave(view);
        else if (RoomPage.CurrentRoom.RoomView?.GetRoomTask(job.Task.Id) is not { } task)
            await SensiblePlayer.Await("The room does not arrive", static () => RoomPage.CurrentRoom.RoomView != null);
        else if (view.PreviewedTask == task)
            await Choose(she, view.Panel, job);
        else if (view.PreviewedTask is not null)
            await she.Do(Deeds.Button, "away with the cards", 1, () => she.Tap(view.DeselectButton), () => view.PreviewedTask is null);
        else if (HouseManager.CurrentStickIndex != task.RoomPart && job.IsRestyling)
            await she.Do(Deeds.Button, "the arrow", 1, () => she.Tap(ArrowTo(task.RoomPart)), () => HouseManager.CurrentStickIndex == task.RoomPart);
        else if (HouseManager.CurrentStickIndex != task.RoomPart)
            await she.Do(Deeds.Button, "the brush", 1, () => she.Tap(view.BrushButton), () => HouseManager.CurrentStickIndex == task.RoomPart);
        else if (she.Spending is not null && task.Pin.DiscountBadge is { Object.Active: true } badge)
            await WatchFor(she, badge);
        else if (task.TaskType == TaskType.Cleanup)
            await she.Do(Deeds.Clear, task.Id, 1.5, () => she.Tap(task.Pin), () => task.IsCompleted);
        else
            await she.Do(Deeds.Button, $"pin of {task.Id}", 1.5, () => she.Tap(task.Pin), () => view.Panel.IsShowed);
    }

    /// <summary>
    /// Done as soon as an SDK screen opens; the job itself is still open then, and a later call of
    /// Play comes back to it.
    /// </summary>
    private static Task<bool> WatchFor(SensiblePlayer she, DiscountBadge badge) =>
        she.Do(Deeds.Button, "a price tag", 1, () => she.Tap(badge.View), static () => SensiblePlayer.OpenSdkScreen is not null);

    // The brush leads only to open work, so an arrow is used.
    private static RoomPagePartView ArrowTo(int part) => Page.AllBelow<RoomPagePartView>().OrderBy(static arrow => arrow.Transform.Position.X).ElementAt(part > HouseManager.CurrentStickIndex ? 1 : 0);

    /// <summary>
    /// Selects the card of the job's style if another is selected, and presses the price only on a
    /// later call. A card without a Button gets no tap, and the step then just waits for the job to
    /// be done.
    /// </summary>
    private static Task<bool> Choose(SensiblePlayer she, ThreeOptionsPanel panel, HouseJob job) =>
        panel.OptionButtons[job.Style] is var card && panel.SelectedItem == card
            ? she.Spending is not null && card.DiscountBadge is { Object.Active: true } badge ? WatchFor(she, badge) : she.Do(job.IsRestyling ? Deeds.Restyle : Deeds.Furnish, job.Task.Id, 1.5, () => card.Button is { } price ? she.Tap(price) : Task.CompletedTask, () => job.IsDone)
            : she.Do(Deeds.Button, "a card", 1.5, () => she.Tap(card.PreviewButton), () => panel.SelectedItem == card);
}
