using Lumora.Data;
using Lumora.House;
using Lumora.MiniGames;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>A rare stretch of play in which much is paid and given. Kills are aimed into these.</summary>
/// <param name="Frames">About how many frames it lasts in a <see cref="Victim"/>.</param>
/// <param name="Gain">The name of the player's <see cref="Belongings"/> that grow by it.</param>
public sealed record Occasion(string Name, int Frames, string Gain, Func<SensiblePlayer, bool> IsOn)
{
    /// <summary>The kind of the saves from just before the occasion.</summary>
    public string Saves { get; private init; } = Name;

    /// <summary>Whether the player must get through the occasion, however often it was cut off. The next prize of an event may be days away, or its
    /// run over.</summary>
    public bool MustCome { get; private init; } = true;

    /// <summary>Whether the player still means to get there. The money for it may have been spent between two kills.</summary>
    public Func<bool> IsAhead { get; private init; } = static () => true;

    /// <summary>All occasions. Of two that are on, the earlier in this list counts: an episode's outfit is a look.</summary>
    public static IReadOnlyList<Occasion> All { get; } =
    [
        new("film", 240, Belongings.Lessons, static _ => Scene.FindFirst<IntroCartoonVideo>() is { IsShowing: true }),
        new("game", 300, Belongings.StoryParts, static _ => Scene.FindFirst<BaseMiniGame>() is { Object.Active: true }),
        new("turn of an event", 10, Belongings.Prizes, static _ => KnownEvent.HasJustTurned) { Saves = KnownEvent.AnyPayment, MustCome = false },
        new("lesson", 120, Belongings.Lessons, static _ => TutorialController.IsRunning && !StoryManager.IsRunning),
        new("look", 3, Belongings.Looks, static she => she.Doing is Deeds.BuyLook or Deeds.Outfit) { IsAhead = static () => SkinsScreen.Wanted is not null },
        new("story", 470, Belongings.StoryParts, static she => she.Doing is Deeds.Story || StoryManager.Story != null),
        // This lasts from the payment of a room's last task, through its box, until the next room is on show and saved.
        new("room", 170, Belongings.OpenRooms, static _ => BaseDataManager.RestrictSave
            || (!RoomManager.CurrentRoom.GetNextRoom().IsUnlocked() && RoomManager.CurrentRoom.CurrentProgress() >= 1)),
    ];

    public static Occasion? Of(SensiblePlayer she) => All.FirstOrDefault(occasion => occasion.IsOn(she));
}
