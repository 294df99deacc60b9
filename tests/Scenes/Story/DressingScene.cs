/*
 * Runs the dressing story in a loop, picks three looks and checks that the suit is first worn and
 * then owned. Beginning switches the ads on once, and its Run starts each round.
 */
using Lumora.Heroine;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>Nola is dressed for a party, again and again.</summary>
public sealed class DressingScene : TestScene
{
    private sealed class Beginning : ShortStart
    {
        protected override void Begin()
        {
            TrialAds.SwitchOn();
            Run();
        }

        private static void Run()
        {
            // Attached before the story starts, so its way to the main menu calls Run again.
            StoryManager.CustomTransitionToMainMenu += Run;
            StoryManager.RunStory(TrialParty.Story, -1);
        }
    }

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(Beginning)).Add<Beginning>();

    public override async Task Play(Player player)
    {
        var game = await player.BeginDressing();
        await player.PickLook(game, 1);
        await player.PickLook(game, 1);
        await player.PickLook(game, 0);
        await Wait.Until(() => game.ConfirmOutfitPanel.IsShowed, Game.Running);
        Expect(SkinModificationBuilder.Current.GetSkin(SkinCategory.Suit) == "Costumes/Sequins", "Nola wears it");
        await player.Tap("Done");
        // The check above is about what Nola wears. Ownership is awaited only after Done is
        // tapped.
        await Wait.Until(static () => SkinDataManager.IsSkinPurchased(SkinCategory.Suit, "Costumes/Sequins"), Game.Running);
    }
}
