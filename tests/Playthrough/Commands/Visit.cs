using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>Plays a short visit in a real window, at real speed and with everything drawn, because most tests draw nothing: home, a room, the board and an episode.</summary>
public sealed class Visit(int seed, Diary diary)
{
    /// <summary>The limit of the visit in real seconds. It takes half a minute on a quiet machine.</summary>
    private const int Longest = 150;
    /// <summary>The bucks for a job in the house.</summary>
    private const int PocketMoney = 20;

    // A player in a hurry would skip the episode.
    private readonly SensiblePlayer _player = new(seed, diary) { IsHurried = false };

    public string Run(string size)
    {
        using var data = new ScratchFolder();
        using var handset = new Handset(seed) { Folder = data.Path };
        Handset.IsOwnerTaught = true;
        handset.LaunchInWindow(size, static () => { });
        handset.Play(async () =>
        {
            await Reach<MainPage>();
            PlayerDataManager.Receive(PocketMoney, Currency.Bucks, GamePlacement.Setup, CurrencyBarUpdateType.ApplyInstantly);
            await Reach<RoomPage>();
            await Reach<MergePage>();
            await _player.Follow(BasePage.GetPage<MergePage>()!.HomeButton);
            await Reach<MainPage>();
            // A later part of an episode has no chat before its first choice.
            var episode = EpisodesTour.Episodes.First(static episode => episode.Slices.Count > 1);
            StoryManager.RunStory(episode, 1);
            await SensiblePlayer.Await($"{episode.Id} does not begin", () => StoryManager.CurrentStory == episode);
            await Reach<ChoicesPage>();
        });
        var (frames, seconds) = (Clock.Frame, Clock.RealTime);
        handset.Close();
        return $"visit: {frames} frames in {seconds:0} s";
    }

    private async Task Reach<T>() where T : Page
    {
        await _player.PlayUntil(static () => SensiblePlayer.Facing is T || Clock.RealTime > Longest);
        if (SensiblePlayer.Facing is not T)
            throw new Finding($"The player has not reached {typeof(T).Name} in {Longest} s. {SensiblePlayer.OnScreen}");
    }
}
