namespace Lumora.Story;

/// <summary>One message in a chat: bubble, face, name and time. It grows with a long text.</summary>
public class ChatListItem : ListElement
{
    /// <summary>The height of a whole message with up to two lines of text, in units.</summary>
    private const float RowHeight = 3.6f;
    /// <summary>The height of the bubble around up to two lines of text, in units.</summary>
    private const float BubbleHeight = 3.16f;
    /// <summary>The height of two lines of text in a message, in units.</summary>
    private const float TextHeight = 1.6f;

    [Stored] private Text _labelMessage = null!;
    [Stored] private Text _labelTimer = null!;
    [Stored] private PersonAvatar _avatar = null!;
    [Stored] private PersonNameLabel _name = null!;
    [Stored] private Image _bubble = null!;
    /// <summary>The parent of what stays at the bubble's upper edge when a long text makes the bubble higher.</summary>
    [Stored] private Transform _upper = null!;
    /// <summary>The parent of what stays at the bubble's lower edge when a long text makes the bubble higher.</summary>
    [Stored] private Transform _lower = null!;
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

/// <summary>
/// A message from Nola, whose bubble is mirrored. It has a class of its own because the recycler keeps one template for each class.
/// </summary>
public sealed class NolaChatListItem : ChatListItem;
