using System.Globalization;
using Engine;

namespace Velmoran.UI;

/// <summary>A line of text that the player types. A tap opens the keyboard; enter, escape or a touch elsewhere closes it.</summary>
public sealed class InputField : Element, IClickable
{
    /// <summary>The time between two deletions while backspace is held, in milliseconds.</summary>
    private const int BackspaceTickFrequency = 50;

    [Stored] private float _caretTickTime = 0.3f;
    /// <summary>The greatest length of the text in 16-bit units, of which an emoji has two or more.</summary>
    [Stored] private int _maxCharacters = 100;
    [Stored] private bool _limitTouchKeyboard = true;
    [Stored] private KeyboardType _keyboardType;
    /// <summary>The alignment of the text, of the placeholder and of the caret in an empty field.</summary>
    [Stored] private TextAnchor _textAnchor;
    [Stored] private System.Numerics.Vector2 _caretOffset;

    /// <summary>Whether the text wraps. It is still one line to the keyboard.</summary>
    public bool AllowMultiline;
    /// <summary>The format in which the value is shown, such as "@{0}". The value itself stays without it.</summary>
    public string? TextMask;
    /// <summary>Shows the value. It shares its parent with the caret and stands at x 0 there.</summary>
    public Text Text = null!;
    public Transform? Caret;
    /// <summary>The picture behind the text while all of it is selected.</summary>
    public Image? Selection;
    /// <summary>The text that is shown while nothing is typed.</summary>
    public Text Placeholder = null!;

    private OnScreenKeyboard? _keyboard;
    private Renderer? _caretRenderer;
    private string _value = "";
    private bool _isCaretVisible;
    private double? _caretTurned;
    private DateTime _startBackspacePressTime;

    public event Action<string>? ValueChanged;
    /// <summary>Raised when the typing ends, and after each touch elsewhere while nobody was typing.</summary>
    public event Action<string>? EditEnded;
    /// <summary>Raised when the player has ended the typing with enter.</summary>
    public event Action? Entered;

    public int MaxCharacters => _maxCharacters;
    /// <summary>Whether the player is typing.</summary>
    public bool IsActive { get; set; }

    /// <summary>The typed text. A text that is too long is refused as a whole.</summary>
    public string Value
    {
        get => _value;
        set
        {
            if (value.Length > _maxCharacters)
            {
                Log.Warning("Text length more than maximum characters", this);
                return;
            }
            if (_keyboard is { } keyboard && keyboard.Text != value)
                keyboard.Text = value;
            if (Text.Value == value)
                return;
            _value = value;
            Text.Value = string.IsNullOrEmpty(TextMask) ? value : string.Format(CultureInfo.InvariantCulture, TextMask, value);
            PlaceCaret();
            Placeholder.Visible = value.Length == 0;
            ValueChanged.Raise(value);
        }
    }

    public bool IsCaretVisible
    {
        get => _isCaretVisible;
        set
        {
            if (value)
                PlaceCaret();
            if (value == _isCaretVisible)
                return;
            _isCaretVisible = value;
            ShowCaret(value);
        }
    }

    public Renderer? CaretRenderer => _caretRenderer != null || Caret == null ? _caretRenderer : _caretRenderer = Caret.Object.Get<Renderer>();

    /// <summary>Deletes while backspace is held. Set it in every frame in which the key is down, and once when it is let go.</summary>
    public bool BackspacePressed
    {
        set
        {
            var now = Clock.UtcNow;
            if (value && _startBackspacePressTime != default)
            {
                if ((now - _startBackspacePressTime).TotalMilliseconds < BackspaceTickFrequency)
                    return;
                DeleteLast();
            }
            _startBackspacePressTime = value ? now : default;
        }
    }

    /// <summary>Opens the keyboard with the whole text selected, so that the first character takes its place.</summary>
    public void Select()
    {
        OnClick();
        SetSelected(_value.Length > 0);
    }

    public void OnClick()
    {
        if (IsActive)
        {
            SetSelected(false);
            return;
        }
        IsActive = true;
        Placeholder.Visible = false;
        IsCaretVisible = true;
        _keyboard = OnScreenKeyboard.Open(_value, _keyboardType);
        if (_limitTouchKeyboard)
            _keyboard.CharacterLimit = _maxCharacters;
    }

    protected override void OnWake()
    {
        Placeholder.Visible = _value.Length == 0;
        Text.LineBreaking = AllowMultiline;
        // Arabic begins on the right.
        Text.TextAnchor = Placeholder.TextAnchor = Font.Language == "ar" && (int)_textAnchor % 3 == 0 ? _textAnchor + 2 : _textAnchor;
        Placeholder.Boundary = Text.Boundary;
        ShowCaret(false);
        InputManager.InputDetected += OnInputDetected;
    }

    protected override void OnDisable()
    {
        // The keyboard closes together with its screen.
        _keyboard?.Cancel();
    }

    protected override void OnDestroy() => InputManager.InputDetected -= OnInputDetected;

    protected override void OnUpdate()
    {
        if (!IsActive)
            return;
        Blink();
        if (_keyboard is null)
            return;
        Value = _keyboard.Text;
        // A handler of ValueChanged may have ended the typing.
        if (_keyboard is not { } keyboard)
            return;
        // A text that was refused must not stay in the keyboard.
        if (keyboard.Text != _value)
            keyboard.Text = _value;
        ShowSelection(keyboard.IsSelected);
        if (keyboard.Status == KeyboardStatus.Visible)
            return;
        OnEntryComplete();
        if (keyboard.Status == KeyboardStatus.Done)
            Entered.Raise();
    }

    private void OnInputDetected(RawInputData input)
    {
        if (Array.IndexOf(input.Controls, this) < 0)
            OnEntryComplete();
    }

    private void OnEntryComplete()
    {
        IsActive = false;
        if (_keyboard is { } keyboard)
            keyboard.Active = false;
        _keyboard = null;
        Placeholder.Visible = _value.Length == 0;
        IsCaretVisible = false;
        ShowSelection(false);
        EditEnded.Raise(_value);
    }

    private void Blink()
    {
        var now = Clock.RealTime;
        _caretTurned ??= now;
        if (now - _caretTurned < _caretTickTime)
            return;
        _caretTurned = now;
        IsCaretVisible = !IsCaretVisible;
    }

    private void DeleteLast()
    {
        if (_value.Length > 0)
            Value = _keyboard is { IsSelected: true } ? "" : OnScreenKeyboard.WithoutLastCharacter(_value);
    }

    private void SetSelected(bool isSelected)
    {
        if (_keyboard is { } keyboard)
            keyboard.IsSelected = isSelected;
        ShowSelection(isSelected);
    }

    private void ShowSelection(bool isVisible)
    {
        if (Selection == null)
            return;
        Selection.Object.SetActive(isVisible);
        if (!isVisible)
            return;
        Selection.Size = Text.TextSize;
        Selection.Transform.LocalPosition = (Text.Transform.LocalPosition + Text.TextOffset) with { Z = Selection.Transform.LocalPosition.Z };
    }

    private void ShowCaret(bool isVisible)
    {
        if (CaretRenderer is { } caret)
            caret.Enabled = isVisible;
    }

    private void PlaceCaret()
    {
        if (Caret == null)
            return;
        Caret.LocalScale = new(Text.FactorSize);
        var (end, half) = (Text.GetTextEndPosition(), CaretRenderer is { } caret ? caret.Bounds.Extents : default);
        var y = Text.Value.Length == 0 ? EmptyLine(half.Y) : end.Y + _caretOffset.Y;
        var gap = half.X * Text.Scale + _caretOffset.X;
        Caret.LocalPosition = new(Text.RunsLeftwards ? end.X - gap : end.X + gap, y, Caret.LocalPosition.Z);
    }

    private float EmptyLine(float halfCaret)
    {
        var (middle, room) = (Text.Transform.LocalPosition.Y, Text.Boundary.Y / 2 - halfCaret);
        return _textAnchor switch
        {
            TextAnchor.UpperLeft or TextAnchor.UpperCenter or TextAnchor.UpperRight => middle + room,
            TextAnchor.LowerLeft or TextAnchor.LowerCenter or TextAnchor.LowerRight => middle - room,
            _ => middle,
        };
    }
}
