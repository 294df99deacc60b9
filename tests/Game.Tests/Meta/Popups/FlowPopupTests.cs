using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Story;
using static Lumora.Meta.FlowPopupConfig;

namespace Lumora.Tests;

public sealed class FlowPopupTests : PopupTest
{
    private static FlowPopup.Param Stars => new() { FlowType = FlowType.Stars };

    [TestCase("home")]
    [TestCase("board")]
    [TestCase("story")]
    public void ItsButtonLeadsToTheBoardFromAnywhere(string place) => Run.Play(async () =>
    {
        await Start();
        await (place == "board" ? GoToBoard() : place == "story" ? TrialStory.Hold() : Task.CompletedTask);
        var popup = await Open<FlowPopup>(new FlowPopup.LevelParams { RequiredLevel = 12 });
        Assert.That(Words(popup), Is.SupersetOf(["Level 12 needed", "Earn Bucks", "Do up the house", "Level up", "Go"]));

        await Tap(popup.ButtonPlay);
        await Gone();
        await Reach<MergePage>();
        await Rest();

        Assert.That((StoryManager.IsRunning, Fade.Progress), Is.EqualTo((false, (object?)null)));
        await GoHome();
    });

    [Test]
    public void ItsButtonLeadsNowhereWhileThePopupStillAppears() => Run.Play(async () =>
    {
        await Start();
        BasePopup.Open<FlowPopup>(Stars);
        await Wait.Until(static () => BasePopup.Top is FlowPopup { ButtonPlay.Transform.WorldScale.X: > 0.9f }, Game.Running);
        await Tap(BasePopup.Get<FlowPopup>()!.ButtonPlay);
        await Rest(3);

        Assert.That((BasePopup.IsOpen<FlowPopup>(), BasePage.IsOpened<MainPage>()), Is.EqualTo((true, true)));
    });

    [Test]
    public void ItDropsThoseThatWaitButNotThePopupThatReplacesIt() => Run.Play(async () =>
    {
        await Start();
        var dropped = 0;
        await Open<SpecialOrderPopup>(new() { Dropped = () => dropped++ });
        await Open<FlowPopup>(Stars);
        (await Open<MoreEnergyPopup>()).Close();
        await Rest(3);

        Assert.That((dropped, BasePopup.IsStackEmpty), Is.EqualTo((1, true)));
    });

    [Test]
    public void AFaultyFlowIsRefusedOrOnlyCloses() => Run.Play(async () =>
    {
        await Start();
        Json.Overwrite(FlowConfigs[FlowType.Bucks].Params, """{ "_slotParams": [["Merge", "Common/Go"]] }""");
        Json.Overwrite(FlowConfigs[FlowType.Stars].Params, """{ "_pageToOpen": "Nowhere" }""");
        FlowConfigs.Remove(FlowType.Trends);
        var refused = 0;
        foreach (var flow in (FlowType[])[FlowType.Bucks, FlowType.Trends])
            BasePopup.Open<FlowPopup>(new FlowPopup.Param { FlowType = flow, Rejected = () => refused++ });
        Assert.That(refused, Is.EqualTo(2));

        ExpectedErrors.Add("Nowhere");
        await Tap((await Open<FlowPopup>(Stars)).ButtonPlay);
        await Gone();
        Assert.That((BasePage.IsOpened<MainPage>(), Run.Errors.Count()), Is.EqualTo((true, 1)));
    });

    [Test]
    public void AllOfItLiesOnALowScreen() => Run.Play(async () =>
    {
        await Start();
        Player.Resize(600, 800);
        var popup = await Open<FlowPopup>(Stars);

        var all = popup.RecalculateBounds();
        Assert.That(MathF.Abs(all.Center.Y) + all.Size.Y / 2, Is.LessThan(10.67f));
    });
}
