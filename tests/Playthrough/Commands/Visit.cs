using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>A short visit in a real window, at real speed and with everything drawn, as players have it: home, a room, the board and an episode.</summary>
public sealed class Visit(int seed, Diary diary)
{
    /// <summary>The limit of the visit in real seconds.</summary>
    private const int Longest = 75;
    /// <summary>The bucks for a job in the house.</summary>
    private const int PocketMoney = 20;

    private readonly SensiblePlayer _player = new(seed, diary) { IsHurried = true };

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
            StoryManager.RunStory(EpisodesTour.Episodes.First(), -1);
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
            throw new Finding($"In {Longest} s the player has not reached {typeof(T).Name}");
        Console.WriteLine($"{typeof(T).Name} {Clock.RealTime}");
    }
}
