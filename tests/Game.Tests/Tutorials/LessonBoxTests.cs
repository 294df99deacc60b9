using Lumora.Merge;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Tests;

/// <summary>The boxes in which lessons show what things of the board do.</summary>
public class LessonBoxTests : GameTest
{
    private readonly List<string> _shown = [];

    /// <summary>The number of tokens' pictures that are lent from the pool, also to a closed box.</summary>
    private static int PooledIcons => Scene.FindAll<MergePoolComponent>()
        .Union(BaseMessageBox.MessageBoxes.Values.SelectMany(static box => box.AllBelow<MergePoolComponent>())).Count();
    private static int Hands => Scene.FindAll<TutorialHandView>().Count;

    [SetUp]
    public void StandUp()
    {
        _shown.Clear();
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        PersonManager.Init();
        TokenSpriteElement.TokenLoadStarted += (type, level) => _shown.Add($"{type}{level}");
        Run.Step();
    }

    [TestCase(TokenType.Toaster, "Toaster5 Toaster1 Toaster5")]
    [TestCase(TokenType.BodyCare, "BodyCare6 BodyCare1 BodyCare7")]
    public void TheStorageShowsNoLevelThatAChainLacks(TokenType chain, string levels)
    {
        Run.Play(() => Open("Storage", chain));
        Assert.That(string.Join(' ', _shown), Is.EqualTo(levels));
    }

    [Test]
    public void TheCupboardClosesItselfAndBeginsAnew() => Run.Play(async () =>
    {
        for (var i = 0; i < 2; i++)
        {
            _shown.Clear();
            await Open("Cupboard");
            Assert.That((Bar().FillAmount, PooledIcons), Is.EqualTo((0f, 3)));
            await Wait.Seconds(5.9, Game.Running);
            Assert.That(Bar().FillAmount, Is.EqualTo(1).Within(0.001));
            await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);
            Assert.That(string.Join(' ', _shown), Is.EqualTo("BodyCare2 BodyCare1 BodyCare3 Clothes8"));
        }

        static Image Bar() => BaseMessageBox.Get<TutorialTokenRecyclerInfoBox>()!.AllBelow<Image>().First(static image => image.Name == "Bar1");
    }, limit: 60);

    [Test]
    public void ABoxThatClosesInTheMiddleLeavesNothingBehind(
        [Values("Toaster", "Storage", "Cupboard")] string box, [Values(0, 0.5, 1.5, 2.5, 4, 6.8, 7.6)] double after) => Run.Play(async () =>
    {
        await Open(box);
        await Wait.Seconds(after, Game.Running);
        BaseMessageBox.CloseLast();
        await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);
        await Wait.Seconds(1.5, Game.Running);
        Assert.That((PooledIcons, Hands, Blocker.IsAnyShown), Is.EqualTo((0, 0, false)));

        await Open(box);
        var icons = BaseMessageBox.Top!.AllBelow<TokenSpriteElement>().ToArray();
        Assert.That(icons.Select(static icon => (icon.Icon.Color.A, icon.Transform.LocalScale.X)), Is.All.EqualTo((1f, 1f)));
        Assert.That(Run.Errors, Is.Empty);
    }, limit: 60);

    [Test]
    public void ATapClosesABoxOnlyWhenItsSceneHasEnded() => Run.Play(async () =>
    {
        await Open("Toaster");
        await Wait.Seconds(4.3, Game.Running);
        Assert.That((Blocker.IsAnyShown, BaseMessageBox.Get<TutorialAutoParentInfoBox>()!.BackCollider!.Object.Active), Is.EqualTo((true, false)));
        await Wait.Seconds(0.4, Game.Running);
        Assert.That(Blocker.IsAnyShown, Is.False);
        await new Player().Tap(new Vector2(Screen.Width / 2f, 20));
        await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);
    }, limit: 60);

    [Test]
    public void ALessonIsNotGivenUpWhileASceneOfNineSecondsPlays() => Run.Play(async () =>
    {
        var lesson = TrialLessons.Begin(TutorialId.MergeStorage);
        await Open("Storage");
        TutorialHighLight.HighlightMessageBox<TutorialMergeStorageInfoBox>();
        await Wait.Until(static () => !Blocker.IsAnyShown, Game.Running);
        Assert.That(TutorialController.CurrentRunner, Is.SameAs(lesson));
        await new Player().Tap(TutorialWatch.FindTouchable()!.Value);
        await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);
        Assert.That(Run.Errors, Is.Empty);
    }, limit: 60);

    private static async Task Open(string box, TokenType chain = TokenType.BodyCare)
    {
        if (box == "Toaster")
            BaseMessageBox.Open<TutorialAutoParentInfoBox>(new TutorialAutoParentInfoBox.TutorialAutoParentInfoBoxParam { TokenType = TokenType.Toast, ParentType = TokenType.Toaster, ParentLevel = 4, CloseOnClick = true });
        else if (box == "Storage")
            BaseMessageBox.Open<TutorialMergeStorageInfoBox>(new TutorialMergeStorageInfoBox.TutorialMergeStorageInfoBoxParam { TokenType = chain, CloseOnClick = true });
        else
            BaseMessageBox.Open<TutorialTokenRecyclerInfoBox>(new TutorialAutoParentInfoBox.TutorialAutoParentInfoBoxParam { TokenType = chain });
        await Wait.Until(static () => BaseMessageBox.Top is { ViewState: ViewState.Opened }, Game.Running);
    }
}
