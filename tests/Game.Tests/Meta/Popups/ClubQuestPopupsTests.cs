/*
 * Checks the popups for the club's daily quests: the box that collects finished ones, the reward
 * box after it, and the popup that presents new ones. StartWithQuests writes a quest list into the
 * config and starts the pass, Finish completes the quests by spending gems, and OpenDone opens the
 * collecting box with what is finished at that moment. Progress and the list of completed tasks,
 * both static in BattlePassDataManager, show whether points were paid.
 */
using Lumora.Data;
using Lumora.Meta;
using Lumora.Scenes;

namespace Lumora.Tests;

public sealed class ClubQuestPopupsTests : PopupTest
{
    /// <summary>
    /// Runs four cases: one or three quests, left by Escape or by the button. Three quests of 25
    /// points must give one reward box with "+75" and a progress of 75, which shows that they are
    /// collected together and once.
    /// </summary>
    [Test]
    public void EveryWayOutCollectsOnceWhatIsDone([Values(1, 3)] int count, [Values] bool byKey) => Run.Play(async () =>
    {
        await StartWithQuests(Enumerable.Repeat(25, count));
        Finish();
        var box = await OpenDone();
        Assert.That(Words(box), Has.Exactly(count).EqualTo("5/5").And.Exactly(count).EqualTo("+25"));
        var row = box.GetBelow<HorizontalListView>()!;
        Assert.That(row.Items.Average(static card => card.Position.X), Is.EqualTo(0).Within(0.1), "the cards stand in the middle");

        if (byKey)
            Player.Press(Key.Escape);
        else
            await Tap(((BattlePassCompletedTaskMessageBox)box).ContinueButton);
        await Wait.Until(static () => BaseMessageBox.Top is BattlePassTaskRewardMessageBox { ViewState: ViewState.Opened }, Game.Running);
        Assert.That(Words(BaseMessageBox.Top!), Is.EqualTo([$"+{25 * count}"]));
        Assert.That((BattlePassDataManager.CurrentProgress, BattlePassDataManager.GetCompletedTasks().Count), Is.EqualTo((25 * count, 0)));
        await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);
        Assert.That(Scene.FindAll<BaseBattlePassTaskView>(), Is.Empty);
    });

    [Test]
    public void WhatMidnightHasTakenPaysNothing() => Run.Play(async () =>
    {
        await StartWithQuests([25, 25]);
        Finish();
        var box = await OpenDone();
        // The box still holds the tasks it was opened with, while the manager drops them on the
        // new day. Closing it must therefore pay by the manager's state and not by the box's own
        // list.
        Clock.SetUtcNow(Clock.UtcNow + TimeSpan.FromDays(1));
        await Rest(2);
        Assert.That(BattlePassDataManager.GetCompletedTasks(), Is.Empty);
        box.BackPressed();
        await Rest(2);
        Assert.That((BattlePassDataManager.CurrentProgress, BaseMessageBox.Top), Is.EqualTo((0, (BaseMessageBox?)null)));
    });

    [Test]
    public void NewQuestsAreShownOnceAndGoWithTheSeason() => Run.Play(async () =>
    {
        await StartWithQuests([25, 25, 25]);
        BattlePassDataManager.UpdateShowTasksFlag(true);
        var popup = await Open<BattlePassAvailableTasksPopup>();
        var cards = popup.GetBelow<HorizontalListView>()!.Items;
        // The cards are staggered in depth by 0.5, starting at -0.1, in list order.
        Assert.That(cards.Select(static card => MathF.Round(card.LocalPosition.Z, 2)), Is.EqualTo([-0.1f, -0.6f, -1.1f]));
        Assert.That((BattlePassAvailableTasksPopup.WasShown, BattlePassDataManager.ShowTasksPopup), Is.EqualTo((true, false)));
        TrialFeatures.SkipPassTime();
        await Wait.Until(static () => BasePopup.Top is SeasonEndedPopup, Game.Running);
        // The end of the season must also remove the quests popup and its cards, not just cover
        // them.
        Assert.That((BasePopup.Stack.Count, Scene.FindAll<BaseBattlePassTaskView>().Count), Is.EqualTo((0, 0)));
    });

    /// <summary>Starts the club with daily quests for five gems each, which pay the given points.</summary>
    private static async Task StartWithQuests(IEnumerable<int> points)
    {
        // The quests get the ids Q0, Q1 and so on, and the block count below equals their number
        // so that the whole list is in play. The config is written before Start, and the pass is
        // started last.
        var quests = points.Select(static (reward, i) => $$"""{ "Id": "Q{{i}}", "TicketType": "SpendGems", "Milestones": [{ "Condition": 5, "Reward": {{reward}} }] }""").ToList();
        BattlePassConfig.Instance.FromJson($$"""
            { "_bonusTasksEnabled": false, "_premiumTasksEnabled": false,
              "_tasks": { "GrindTasks": [], "DailyTasks": { "_taskType": "Daily", "_duration": 1440, "_blockCount": {{quests.Count}}, "_tasks": [{{string.Join(',', quests)}}] } } }
            """);
        await Start();
        TrialFeatures.StartPass();
    }

    /// <summary>
    /// Spends 8 gems where a quest asks for 5. The surplus must not show, so the box reads "5/5",
    /// and the balance ends where it began.
    /// </summary>
    private static void Finish()
    {
        PlayerDataManager.Receive(8, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
        PlayerDataManager.Spend(8, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
    }

    private static async Task<BaseMessageBox> OpenDone()
    {
        BaseMessageBox.Open<BattlePassCompletedTaskMessageBox>(new BattlePassCompletedTaskMessageBox.Params { Tasks = BattlePassDataManager.GetCompletedTasks() });
        await Wait.Until(static () => BaseMessageBox.Top is BattlePassCompletedTaskMessageBox { ViewState: ViewState.Opened }, Game.Running);
        return BaseMessageBox.Top!;
    }
}
