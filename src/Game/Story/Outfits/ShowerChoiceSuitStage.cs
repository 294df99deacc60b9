using Lumora.Heroine;
using Lumora.House;

namespace Lumora.Story;

public sealed class ShowerChoiceSuitStageData : ChoiceSuitStageData
{
    public override void AddStages(EpisodeConfig episode) => episode.AddStage(new ShowerChoiceSuitStage(episode, this));
}

/// <summary>The stage in which Nola comes out of the shower and the player puts one of three outfits on her, in her house.</summary>
public sealed class ShowerChoiceSuitStage(EpisodeConfig episode, ChoiceSuitStageData data) : BaseChoiceSuitStage(episode, data)
{
    private const string LookAfterwards = "Pajama_AfterShower";
    private const float FeetAboveCards = 1.8f;

    /// <summary>
    /// How the house is raised while the player chooses, so that the cards do not cover Nola's feet. It rises only as far as the room reaches below
    /// the screen.
    /// </summary>
    private static HouseFraming Framing => new(Math.Clamp(RoomView.RoomPartHeight / 2 - RoomView.HalfScreenHeight, 0, FeetAboveCards), TabletLift: 6, TabletStature: 0.7f);

    protected override async Task IntroAnimation()
    {
        var run = Episode.WhileLoaded;
        // Another load may be under way, and the end of a load puts Nola's saved look back on.
        await HouseManager.Load().WaitAsync(run);
        await Wait.Until(static () => HouseManager.IsLoaded, run);
        var look = SkinManager.SetData(LookAfterwards);
        LevelRewards.Current?.Add(new UnlockSkinReward(look.Items));
        await HouseManager.Girl.UpdateSkin(look).WaitAsync(run);

        var room = Room.Bathroom.IsUnlocked() ? Room.Bathroom : RoomManager.CurrentRoom;
        await HouseView.Instance!.LoadRoomAsync(room).WaitAsync(run);
        HouseManager.Frame(Framing, animated: false);
        HouseManager.MoveTo(room, stickIndex: 0, withGirl: true);
        HouseManager.ShowGirl(animated: false);
        await base.IntroAnimation();
    }
}
