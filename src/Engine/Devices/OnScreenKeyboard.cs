using System.Globalization;

namespace Engine;

public enum KeyboardType { Default, Letters, Digits, Phone, Email, WebAddress, Name }

public enum KeyboardStatus { Visible, Done, Cancelled }

/// <summary>
/// Takes text from the player: a phone shows its keyboard, a desktop listens to its own keys. Enter ends it as done, escape as cancelled, and the
/// text stays as typed.
/// </summary>
public sealed class OnScreenKeyboard
{
    private sealed class Place
    {
        public OnScreenKeyboard? Open;
    }

    private string _text;
    private int _limit;

    private OnScreenKeyboard(string text, KeyboardType type, bool multiline) =>
        (_text, Type, IsMultiline) = (text, type, multiline);

    /// <summary>The keyboard that is open now, or null. The host turns the system's text input on and off by it.</summary>
    public static OnScreenKeyboard? Current => Game.Current.Part<Place>().Open;

    public KeyboardType Type { get; }
    public bool IsMultiline { get; }
    public KeyboardStatus Status { get; private set; }

    public string Text
    {
        get => _text;
        set => (_text, IsSelected) = (Cut(value), false);
    }

    /// <summary>Whether the whole text is selected, so that what is typed next replaces it.</summary>
    public bool IsSelected { get; set; }

    /// <summary>The greatest length of the text in 16-bit units. 0 is no limit.</summary>
    public int CharacterLimit
    {
        get => _limit;
        set
        {
            _limit = value;
            _text = Cut(_text);
        }
    }

    /// <summary>Whether the keyboard is open. Setting it to false closes it as done.</summary>
    public bool Active
    {
        get => Status == KeyboardStatus.Visible;
        set
        {
            if (!value)
                End(KeyboardStatus.Done);
        }
    }

    /// <summary>Opens a keyboard. One that is still open ends as cancelled.</summary>
    public static OnScreenKeyboard Open(string text, KeyboardType type = KeyboardType.Default, bool multiline = false)
    {
        Current?.End(KeyboardStatus.Cancelled);
        return Game.Current.Part<Place>().Open = new(text, type, multiline);
    }

    /// <summary>Closes the keyboard as cancelled, for a screen that goes away.</summary>
    public void Cancel() => End(KeyboardStatus.Cancelled);

    /// <summary>Removes the last character as the player sees it, such as an emoji together with its skin colour.</summary>
    public static string WithoutLastCharacter(string text) =>
        text.Length == 0 ? text : text[..StringInfo.ParseCombiningCharacters(text)[^1]];

    internal static void StepFrame(string typed, bool isEscaped)
    {
        if (typed.Length > 0)
            Current?.Take(typed);
        if (isEscaped)
            Current?.End(KeyboardStatus.Cancelled);
    }

    private void Take(string typed)
    {
        foreach (var unit in typed)
        {
            if (unit == '\n' && !IsMultiline)
            {
                End(KeyboardStatus.Done);
                return;
            }
            if (IsSelected)
                Text = "";
            _text = unit == '\b' ? WithoutLastCharacter(_text) : _text + unit;
        }
        _text = Cut(_text);
    }

    private string Cut(string text) =>
        _limit <= 0 || text.Length <= _limit ? text : text[..(char.IsHighSurrogate(text[_limit - 1]) ? _limit - 1 : _limit)];

    private void End(KeyboardStatus status)
    {
        if (Status != KeyboardStatus.Visible)
            return;
        Status = status;
        Game.Current.Part<Place>().Open = null;
    }
}
