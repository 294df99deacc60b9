using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The real game on its board, which shows hints to an idle player. In the test run the player does just what the hand shows.</summary>
public sealed class HintsScene : TestScene
{
    private sealed class Beginning : ShortStart
    {
        protected override void Begin()
        {
            TrialBoard.Save("c1 . c3 . M4", ". . . c1 .");
            TrialOrders.Generator.GetSlots().Clear();
            TrialOrders.Add("c3", TrialOrders.Pays(1, "p5"));
            TrialOrders.Add("c4 P4");
            TransitionManager.OpenPage<MergePage>();
        }
    }

    private static GameController Board => GameService.CurrentGameContainer.GameController!;

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(Beginning)).Add<Beginning>();

    public override async Task Play(Player player)
    {
        await Follow(static () => Count("c3") == 0, "the order is delivered");
        await Follow(static () => Count("p5") == 1, "its reward is on the board");
        await Follow(static () => Count("c2") == 1, "the pair is merged");
        await Follow(static () => Board.Grid.Holders.Count() > 3, "the generator works");

        async Task Follow(Func<bool> isDone, string what)
        {
            await Wait.Until(static () => TrialHints.Hand != null, Game.Running);
            await player.FollowHint();
            await Wait.Seconds(3, Game.Running);
            Expect(isDone(), what);
        }
    }

    private static int Count(string token) => TrialOrders.Token(token) is var wanted ? Board.Grid.AmountOfItems(wanted.TokenType, wanted.TokenLevel) : 0;
}

/// <summary>Reads and follows the hints that an idle player gets.</summary>
public static class TrialHints
{
    /// <summary>The hand of the hint on show, or null.</summary>
    public static TutorialHandView? Hand => Scene.FindAll<TutorialHandView>().Find(static hand => hand.PointTarget != null && hand.Object.Parent == hand.PointTarget.Object);

    extension(Player player)
    {
        /// <summary>Drags the pair, or taps twice, because the first tap on a token selects it.</summary>
        public async Task FollowHint()
        {
            if (MergeHintController.TokenA is { } from)
            {
                await player.DragCell(from.Index, MergeHintController.TokenB!.Index);
                return;
            }
            var target = Hand!.PointTarget!.Object;
            var place = Player.PlaceOf(target);
            await player.Tap(place);
            if (target.Get<TokenWrapper>() is not null)
                await player.Tap(place);
        }
    }
}
