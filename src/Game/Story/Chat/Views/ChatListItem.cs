namespace Lumora.Story;

/// <summary>One message in a chat: bubble, face, name and time. It grows with a long text.</summary>
public class ChatListItem : ListElement
{
    /// <summary>The heights of a message with up to two lines, in units.</summary>
    private const float RowHeight = 3.6f, BubbleHeight = 3.16f, TextHeight = 1.6f;

    [Stored] private Text _labelMessage = null!;
    [Stored] private Text _labelTimer = null!;
    [Stored] private PersonAvatar _avatar = null!;
    [Stored] private PersonNameLabel _name = null!;
    [Stored] private Image _bubble = null!;
    /// <summary>The parts that keep to the bubble's upper edge, and those that keep to its lower one.</summary>
    [Stored] private Transform _upper = null!, _lower = null!;
    [Stored] private SoundClip? _sound;

    public string Message => _labelMessage.Value;
    public string Time => _labelTimer.Value;

    /// <summary>Shows the message's text and emotion. Call it after <see cref="SetPerson"/>, and before the message joins a list.</summary>
    public void SetText(string text, ChatEmotion emotion)
    {
        _labelMessage.Value = text;
        var growth = Math.Max(0, _labelMessage.TextSize.Y - TextHeight);
        _bubble.Size = _bubble.Size with { Y = BubbleHeight + growth };
        _upper.SetLocalPositionY(growth / 2);
        _lower.SetLocalPositionY(-growth / 2);
        Size = Size with { Y = RowHeight + growth };
        _avatar.ShowEmotion(emotion).Forget();
        _sound.PlaySound();
    }

    /// <summary>Shows who has sent the message. A stranger gets the neutral look.</summary>
    public void SetPerson(Person person)
    {
        var config = PersonManager.ConfigOrNeutral(person);
        _avatar.SetPerson(config);
        _name.SetPerson(config);
    }

    public void SetTime(int hour, int minute, bool isAm) => _labelTimer.Value = FormattableString.Invariant($"{hour:00}:{minute:00} {(isAm ? "AM" : "PM")}");
}

/// <summary>A message from Nola, whose bubble is the mirror image. It is a class of its own because the recycler lends by class.</summary>
public sealed class NolaChatListItem : ChatListItem;
