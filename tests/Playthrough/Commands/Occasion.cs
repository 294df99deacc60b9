using Lumora.Data;
using Lumora.House;
using Lumora.MiniGames;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>A rare stretch of play in which much is paid and given. Kills are aimed into these.</summary>
/// <param name="Frames">About so long it lasts in a <see cref="Victim"/>.</param>
/// <param name="Gain">The line of her <see cref="Belongings"/> that grows by it.</param>
public sealed record Occasion(string Name, int Frames, string Gain, Func<SensiblePlayer, bool> IsOn)
{
    /// <summary>The kind of those from just before it.</summary>
    public string Saves { get; private init; } = Name;

    /// <summary>However often it was broken off. The next prize of an event may be days away, or its run over.</summary>
    public bool MustCome { get; private init; } = true;

    /// <summary>She still means to get there. What she has done between two kills may have cost the money for it.</summary>
    public Func<bool> IsAhead { get; private init; } = static () => true;

    /// <summary>Of two that are on, the earlier counts: an episode's outfit is a look.</summary>
    public static IReadOnlyList<Occasion> All { get; } =
    [
        new("film", 240, Belongings.Lessons, static _ => Scene.FindFirst<IntroCartoonVideo>() is { IsShowing: true }),
        new("game", 300, Belongings.StoryParts, static _ => Scene.FindFirst<BaseMiniGame>() is { Object.Active: true }),
        new("turn of an event", 10, Belongings.Prizes, static _ => KnownEvent.HasJustTurned) { Saves = KnownEvent.AnyPayment, MustCome = false },
        new("lesson", 120, Belongings.Lessons, static _ => TutorialController.IsRunning && !StoryManager.IsRunning),
        new("look", 3, Belongings.Looks, static she => she.Doing is Deeds.BuyLook or Deeds.Outfit) { IsAhead = static () => SkinsScreen.Wanted is not null },
        new("story", 470, Belongings.StoryParts, static she => she.Doing is Deeds.Story || StoryManager.Story != null),
        // From the payment of a room's last task, through its box, until the next room is on show and saved.
        new("room", 170, Belongings.OpenRooms, static _ => BaseDataManager.RestrictSave
            || (!RoomManager.CurrentRoom.GetNextRoom().IsUnlocked() && RoomManager.CurrentRoom.CurrentProgress() >= 1)),
    ];

    public static Occasion? Of(SensiblePlayer she) => All.FirstOrDefault(occasion => occasion.IsOn(she));
}
