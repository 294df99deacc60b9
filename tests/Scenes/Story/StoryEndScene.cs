/*
 * Shows the story-complete popup over the phone page and checks that a tap on a reward brings up a
 * tooltip. The component's Open builds the reward, and Play only drives the popup that results.
 */
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The end of a chat that pays bucks and three tokens, again and again.</summary>
public sealed class StoryEndScene : TestScene
{
    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(StoryEndTest)).Add<StoryEndTest>();

    public override async Task Play(Player player)
    {
        await player.See("x3");
        await Wait.Seconds(1, Game.Running);
        // Single throws unless exactly one reward view has a local X of 0, so this tap depends on
        // how the popup lays out its rewards.
        await player.Tap(Player.PlaceOf(Scene.FindAll<RewardView>().Single(static view => view.Transform.LocalPosition.X == 0).Object));
        await player.See("Tooltip");
    }
}

public sealed class StoryEndTest : ShortStart
{
    protected override void Begin() => Open().Forget();

    private static async Task Open()
    {
        TrialAds.SwitchOn();
        await Page.OpenAsync<PhonePage>();
        var param = new StoryCompletePopup.StoryCompletePopupParams
        {
            RewardAmount = 20,
            RewardCurrency = Currency.Bucks,
            MergeItemsReward = [new(TokenType.Pie, 4), new(TokenType.CoffeeMachine, 4), new(TokenType.CoffeeToGo, 4)],
        };
        // Claiming runs Open again with new parameters, which is what makes the scene repeat.
        param.RewardClaimed += static () => Open().Forget();
        BasePopup.Open<StoryCompletePopup>(param, closeLast: true);
    }
}
