using Lumora.Heroine;
using Lumora.MiniGames;

namespace Lumora.Scenes;

/// <summary>The game of what wallpapering has left in Nola's hair.</summary>
public sealed class HairScene : HouseStoryScene
{
    protected override string Story => "EpisodeStory_Home_1";

    public override async Task Play(Player player)
    {
        await player.TidyHair();
        await Wait.Until(static () => SkinDataManager.IsSkinPurchased(SkinCategory.Hair, "Head/Hairstyles/Turban"), Game.Running);
    }
}

public static class HairPlay
{
    /// <summary>Goes past the goal panel and takes everything out of Nola's hair.</summary>
    public static async Task TidyHair(this Player player)
    {
        await Wait.Until(static () => Scene.FindFirst<CleanHeadMiniGame>() is { GoalPanel.IsWaiting: true }, Game.Running);
        await player.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f));
        await player.TakeAllOut(Scene.FindFirst<CleanHeadMiniGame>()!);
    }

    public static async Task TakeAllOut(this Player player, CleanHeadMiniGame game)
    {
        // One thing may lie in front of another, and comes out in its place.
        while (Left() is [var thing, ..] things)
        {
            await Wait.Until(() => game.IsStarted && Scene.FindFirst<Blocker>() == null, Game.Running);
            await player.Tap(Player.PlaceOf(thing.Object));
            await Wait.Until(() => Left().Count < things.Count, Game.Running);
        }

        List<BaseTrashView> Left() => [.. game.Trash.Where(static thing => thing.Object.ActiveSelf)];
    }
}
