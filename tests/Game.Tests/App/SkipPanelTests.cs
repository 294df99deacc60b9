using Lumora.Scenes;

namespace Lumora.Tests;

public class SkipPanelTests : ShellTest
{
    private SceneObject _page = null!;
    private BaseButton _own = null!, _other = null!;
    private int _skips;

    [SetUp]
    public void ShowTwoButtons()
    {
        _skips = 0;
        _page = BasePage.GetPage<BoardPage>()!.Object;
        _own = Make("Own", -3);
        _other = Make("Other", 3);

        BaseButton Make(string name, float x)
        {
            var o = new SceneObject(name, new SceneObject("Side", _page)) { Layer = LayerHelper.Page, Transform = { Position = new(x, 0, -1) } };
            o.Add<BoxCollider2D>().Size = new(2);
            return o.Add<BaseButton>();
        }
    }

    [TestCase("Own", false, false, false)]
    [TestCase("Own", false, true, true)]
    [TestCase("Other", false, false, false)]
    [TestCase("Other", true, false, true)]
    [TestCase("Own", true, false, false)]
    [TestCase("Tap a thing to learn more", false, false, true)]
    public void TheSceneKeepsTheButtonAwayWithItsOwn(string tapped, bool hasOwnSide, bool isExcluded, bool isShown) => Run.Play(async () =>
    {
        SkipPanel.Show(() => _skips++, hasOwnSide ? _own.Object.Parent : null, isExcluded ? [_own] : []);
        await Player.Tap(tapped);
        await Wait.Seconds(0.5, Game.Running);
        Assert.That(Player.Find("Skip") is not null, Is.EqualTo(isShown));
    });

    [Test]
    public void ItComesAgainForEachShowAndTellsOnlyThoseWhoStillWait() => Run.Play(async () =>
    {
        SkipPanel.Show(() => _skips += 100);
        SkipPanel.Hide();
        SkipPanel.Show(() => _skips++);
        await Reveal();
        SkipPanel.Show(null);
        await Wait.Seconds(0.5, Game.Running);
        Assert.That(Player.Find("Skip"), Is.Null);
        await Reveal();
        await Player.Tap("Skip");
        Assert.That(_skips, Is.EqualTo(1));
        Assert.That(SkipPanel.ShowingTime, Is.EqualTo(1).Within(0.1f), "since the last show");
        SkipPanel.Hide();
        Assert.That((SkipPanel.ShowingTime, Scene.FindAll<SkipPanel>().Count), Is.EqualTo((0, 0)));

        async Task Reveal()
        {
            await Player.Tap(new Vector2(Screen.Width / 2, 10));
            await Wait.Seconds(0.5, Game.Running);
        }
    });
}
