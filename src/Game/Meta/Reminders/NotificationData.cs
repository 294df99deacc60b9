using System.Globalization;
using Lumora.House;
using Lumora.Localization;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Meta;

/// <summary>The texts of a reminder, in the player's language.</summary>
public abstract class NotificationData
{
    [Stored] private string _message = "";
    [Stored] private int _priority;

    public abstract string Title { get; }
    public virtual string Message => TextLocalization.GetTranslations(_message);
    /// <summary>The reminder's rank. Of those that are due together, one with the highest number comes.</summary>
    public int Priority => _priority;
    /// <summary>Whether the texts suit the player. Only the reminders to come back after some days ask for this.</summary>
    public virtual bool IsValid => true;

    /// <summary>Puts a name into a text. The game's own formatting would turn Arabic round, which the system does itself for reminders.</summary>
    public static string Fill(string text, string name) => string.Format(CultureInfo.InvariantCulture, text, name);
}

public class SimpleNotificationData : NotificationData
{
    [Stored] private string _title = "";

    public override string Title => TextLocalization.GetTranslations(_title);
}

/// <summary>The texts of a reminder for players who know the salon.</summary>
public sealed class LookNotificationData : SimpleNotificationData
{
    public override bool IsValid => TutorialController.IsStepCompleted(TutorialId.Skins);
}

/// <summary>The texts of a reminder for players who have filmed a trend.</summary>
public sealed class TrendsNotificationData : SimpleNotificationData
{
    public override bool IsValid => TutorialController.IsStepCompleted(TutorialId.TikTokGame);
}

/// <summary>The texts of a reminder that names a person whom the player has met.</summary>
public sealed class CharacterNameTitleNotificationData : NotificationData
{
    [Stored] private string _titleParametric = "";

    public override string Title => Fill(TextLocalization.GetTranslations(_titleParametric), Friends.Random().Name());
    public override bool IsValid => TutorialController.IsStepCompleted(TutorialId.Chat) && Friends.Any();

    // Nola is among the persons too, because her own notes are in the phone.
    private static IEnumerable<Person> Friends => PersonManager.GetUnlockedPersons().Where(static person => person != Person.Nola);
}

/// <summary>The texts of a reminder that names one of the player's rooms. The title chooses the room, and the message names the same one.</summary>
public sealed class RoomNameNotificationData : NotificationData
{
    [Stored] private string _titleParametric = "";
    private string _roomName = "";

    public override string Title
    {
        get
        {
            _roomName = RoomManager.GetRandomUnlockedRoom().Name();
            return Fill(TextLocalization.GetTranslations(_titleParametric), _roomName);
        }
    }

    public override string Message
    {
        get
        {
            var message = Fill(base.Message, _roomName);
            _roomName = "";
            return message;
        }
    }

    public override bool IsValid => TutorialController.IsStepCompleted(TutorialId.Decor) && RoomManager.GetUnlockedRooms().Any();
}
