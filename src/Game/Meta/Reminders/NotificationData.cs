using System.Globalization;
using Lumora.House;
using Lumora.Localization;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Meta;

/// <summary>The words of a reminder, in the player's language.</summary>
public abstract class NotificationData
{
    [Stored] private string _message = "";
    [Stored] private int _priority;

    public abstract string Title { get; }
    public virtual string Message => TextLocalization.GetTranslations(_message);
    /// <summary>Of those that are due together the highest comes.</summary>
    public int Priority => _priority;
    /// <summary>Only the calls to come back ask for it.</summary>
    public virtual bool IsValid => true;

    /// <summary>Not through the game's own form for values, which turns Arabic round for the screen: the system does that itself.</summary>
    public static string Fill(string text, string name) => string.Format(CultureInfo.InvariantCulture, text, name);
}

public class SimpleNotificationData : NotificationData
{
    [Stored] private string _title = "";

    public override string Title => TextLocalization.GetTranslations(_title);
}

/// <summary>For her who knows the salon.</summary>
public sealed class LookNotificationData : SimpleNotificationData
{
    public override bool IsValid => TutorialController.IsStepCompleted(TutorialId.Skins);
}

/// <summary>For her who has filmed a trend.</summary>
public sealed class TrendsNotificationData : SimpleNotificationData
{
    public override bool IsValid => TutorialController.IsStepCompleted(TutorialId.TikTokGame);
}

/// <summary>Names somebody whom she knows.</summary>
public sealed class CharacterNameTitleNotificationData : NotificationData
{
    [Stored] private string _titleParametric = "";

    public override string Title => Fill(TextLocalization.GetTranslations(_titleParametric), Friends.Random().Name());
    public override bool IsValid => TutorialController.IsStepCompleted(TutorialId.Chat) && Friends.Any();

    // Her own notes are in the phone too.
    private static IEnumerable<Person> Friends => PersonManager.GetUnlockedPersons().Where(static person => person != Person.Nola);
}

/// <summary>Names one of her rooms, the same in both lines: the title chooses it.</summary>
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
