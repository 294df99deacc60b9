using Lumora.House;

namespace Lumora.Story;

/// <summary>
/// A stage that brings the current room with Nola in it, for a mini-game that is played there. The loading screen stays up until the game is set up
/// and calls <see cref="EmptyPage.Reveal"/>.
/// </summary>
public sealed class PreloadHouseStage(EpisodeConfig episode, HouseFraming? framing = null) : BaseStage(episode)
{
    public override void Start() => Follow(Play());

    private async Task Play()
    {
        var run = Episode.WhileLoaded;
        await HouseManager.Load().WaitAsync(run);
        await HouseView.Instance!.LoadRoomAsync(RoomManager.CurrentRoom).WaitAsync(run);
        HouseManager.Frame(framing ?? HouseFraming.Centred, animated: false);
        HouseManager.MoveTo(RoomManager.CurrentRoom, stickIndex: 0, withGirl: true);
        HouseManager.ShowGirl(animated: false);
        OnComplete();
    }
}

/// <summary>A stage that takes the house away again, and leaves the loading screen up.</summary>
public sealed class UnloadHouseStage(EpisodeConfig episode) : BaseStage(episode)
{
    public override void Start() => Follow(Play());

    private async Task Play()
    {
        await Fade.Show(0.5f, showProgress: false, splashSpriteId: null).WaitAsync(Episode.WhileLoaded);
        HouseManager.HideGirl(animated: false);
        HouseManager.Unload();
        OnComplete();
    }
}
