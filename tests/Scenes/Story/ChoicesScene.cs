/*
 * Runs a story with ads switched on and 100 bucks in hand, takes an outfit, picks an answer and
 * checks the colour in the bar. Beginning prepares ads and money before it runs the story.
 */
using Lumora.Data;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The fun run without its chat, with videos and with money for an outfit.</summary>
public sealed class ChoicesScene : TestScene
{
    private sealed class Beginning : ShortStart
    {
        protected override void Begin()
        {
            TrialAds.SwitchOn();
            PlayerDataManager.Receive(100, Currency.Bucks, GamePlacement.ChoiceSkinPage, CurrencyBarUpdateType.ApplyInstantly);
            StoryManager.RunStory(TrialStory.FunRun("O123"), -1);
        }
    }

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(Beginning)).Add<Beginning>();

    public override async Task Play(Player player)
    {
        await player.TakeOutfit(1);
        await player.Pick(1);
        // Any change ends the wait, so a wrong colour fails at the check below.
        await Wait.Until(static () => TrialChoices.Bar != "ooo", Game.Running);
        Expect(TrialChoices.Bar == "goo", "a green segment");
    }
}
