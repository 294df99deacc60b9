/*
 * Plays the bath episode from the choice of a sponge to the bathrobe in the wardrobe. Prepare sets
 * the money, and Play goes through the steps that BathPlay offers as extensions of Player. Their
 * order matters: BeginBath returns the mini-game that Wash needs, and SeeOutfits must finish
 * before an outfit is taken from its page.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>Nola's first hot bath, again and again.</summary>
public sealed class BathScene : HouseStoryScene
{
    private readonly TrialContent _content = new();

    public override double Limit => 120;
    protected override string Story => "EpisodeStory_Home_3";
    protected override GameOptions Content => _content.Options();

    public override async Task Play(Player player)
    {
        var game = await player.BeginBath(sponge: 1);
        // Prepare set 100, so 90 are left after the sponge at index 1.
        Expect(PlayerDataManager.Bucks == 90, "the sea sponge costs 10");
        await player.Wash(game);

        await player.SeeOutfits();
        await player.Take(BasePage.GetPage<ChoiceSkinPage>()!.Panel.OptionButtons[0]);
        await Wait.Until(static () => NarrativeDataManager.IsStoryCompleted("EpisodeStory_Home_3"), Game.Running);
        Expect(SkinDataManager.IsSkinPurchased(SkinCategory.Suit, "Costumes/Bathrobe"), "the bathrobe is in the wardrobe");
    }

    public override void Dispose()
    {
        base.Dispose();
        // Released after the base scene, which was given the options of this content.
        _content.Dispose();
    }

    protected override void Prepare() => PlayerDataManager.Set(100, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
}

public static class BathPlay
{
    /// <summary>The places of the soot while Nola is washed, relative to the brush's parent.</summary>
    private static readonly Vector2[] Places = [new(0, 5), new(-4.6f, 4), new(-2.4f, 2.4f), new(3, 2.6f), new(0.4f, 1.6f), new(0, -0.6f), new(-0.6f, -3)];

    /// <summary>Goes past the goal panel, chooses a sponge, and waits until it can be moved.</summary>
    public static async Task<ShowerMiniGame> BeginBath(this Player player, int sponge)
    {
        await Wait.Until(static () => Scene.FindFirst<ShowerMiniGame>() is { GoalPanel.IsWaiting: true }, Game.Running);
        await player.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f));
        var game = Scene.FindFirst<ShowerMiniGame>()!;
        // The page must be open, no other may be opening, and no Blocker may be left, so that the
        // taps on the card arrive.
        await Wait.Until(static () => BasePage.IsOpened<ThreeChoicesPage>() && !BasePage.OpenInProgress && Scene.FindFirst<Blocker>() == null, Game.Running);
        await player.Take(BasePage.GetPage<ThreeChoicesPage>()!.Panel.OptionButtons[sponge]);
        await Wait.Until(() => game.Brush.CanMove, Game.Running);
        return game;
    }

    /// <summary>
    /// Taps the card's preview first and then its button, with half a second before each tap. The
    /// card must have a button.
    /// </summary>
    public static async Task Take(this Player player, OptionElement card)
    {
        await Wait.Seconds(0.5, Game.Running);
        await player.Tap(Player.PlaceOf(card.PreviewButton.Object));
        await Wait.Seconds(0.5, Game.Running);
        await player.Tap(Player.PlaceOf(card.Button!.Object));
    }

    public static Task SeeOutfits(this Player player) =>
        Wait.Until(static () => BasePage.IsOpened<ChoiceSkinPage>() && BasePage.GetPage<ChoiceSkinPage>()!.Panel.IsShowed, Game.Running);

    /// <summary>Rubs quickly up and down, and on from smudge to smudge.</summary>
    public static async Task Wash(this Player player, ShowerMiniGame game)
    {
        // Goes on until the brush can no longer move, so the number of rubs is not fixed. After
        // the seventh place, i = 7 begins again at the first.
        for (var i = 0; game.Brush.CanMove; i++)
        {
            var middle = Places[i % Places.Length];
            // Five points make a zigzag: x runs from -1 to 1 in steps of 0.5, while y changes
            // between 1.4 and -1.4. Around (0, 5) it begins at (-1, 6.4) and (-0.5, 3.6).
            await player.Drag(0.6, [.. Enumerable.Range(0, 5).Select(turn => PlaceOf(middle + new Vector2(turn * 0.5f - 1, turn % 2 == 0 ? 1.4f : -1.4f)))]);
        }

        // Goes from the space of the brush's parent to the world and then to the screen. The
        // parent serves as the base because the brush itself moves during a rub.
        Vector2 PlaceOf(Vector2 place) => game.Brush.Camera!.WorldToScreen(game.Brush.Transform.Parent!.ToWorld(new(place, 0))).AsVector2();
    }
}
