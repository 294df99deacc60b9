/*
 * Tests a text field from the player's side: taps, keys and typed text go in through a simulated
 * player, and the value, caret, placeholder and reported events are checked. Place builds a fresh
 * field before a test and records its value events in Heard, which TakeHeard hands back as one
 * comma-joined string and empties. Typing counts once the field has been tapped or selected, so
 * the tests do that first. Write plays the typing through, so its effect can be asserted on the
 * next line.
 */
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

public class InputFieldTests : UiTest
{
    private InputField _field = null!;

    /// <summary>
    /// Runs as set-up, and is called again by the Arabic test to get a field made under another
    /// language. The handlers are attached before the first step, so whatever the field reports
    /// from then on is recorded.
    /// </summary>
    [SetUp]
    public void Place()
    {
        var o = Resources.Load<SceneObject>("Toolkit/InputField")!.Copy();
        o.SetLayer(Page, true);
        _field = o.Get<InputField>()!;
        _field.ValueChanged += v => Heard.Add($"value {v}");
        _field.EditEnded += v => Heard.Add($"end {v}");
        Run.Step();
    }

    [TestCase("\n")]
    [TestCase("escape")]
    [TestCase("elsewhere")]
    [TestCase("screen closes")]
    public void ItTakesTextUntilThePlayerIsDone(string end)
    {
        Assert.That((_field.Placeholder.Visible, _field.IsCaretVisible), Is.EqualTo((true, false)));
        // The field has not been tapped yet, so this text must go nowhere; otherwise the first
        // value heard below would not be "Ann".
        Write("lost");
        Run.Play(() => Player.Tap("InputField"));
        Assert.That((_field.IsActive, _field.Placeholder.Visible, _field.IsCaretVisible), Is.EqualTo((true, false, true)));
        Write("Ann");
        Write("a");
        Write("\b");
        Assert.That(TakeHeard(), Is.EqualTo("value Ann, value Anna, value Ann"));

        // Four ways of stopping must leave the same state behind. For the touch elsewhere,
        // pressing down is enough; no release follows.
        if (end == "escape")
            Player.Press(Key.Escape);
        else if (end == "elsewhere")
            Mouse(PointerPhase.Down, OnScreen(new(0, 5, 0)));
        else if (end == "screen closes")
        {
            // Closing must take the on-screen keyboard away at once, before another frame runs.
            // The object is switched on again so that the shared checks below can run on it.
            _field.Object.SetActive(false);
            Assert.That(OnScreenKeyboard.Current, Is.Null);
            _field.Object.SetActive(true);
        }
        else
            Write(end);
        Run.Step();
        // StartsWith leaves room for further reports, because a touch elsewhere can report the end
        // more than once.
        Assert.That((TakeHeard().StartsWith("end Ann"), _field.IsActive, _field.IsCaretVisible, OnScreenKeyboard.Current), Is.EqualTo((true, false, false, (OnScreenKeyboard?)null)));
        Write("lost");
        Assert.That(_field.Value, Is.EqualTo("Ann"));
    }

    [Test]
    public void ATouchElsewhereIsToldAlsoWhenNobodyTypes()
    {
        Run.Play(() => Player.Tap(OnScreen(new(0, 5, 0))));
        // One tap gives two reports, each with the empty value after "end ", hence the space at
        // the very end.
        Assert.That(TakeHeard(), Is.EqualTo("end , end "));
    }

    [Test]
    public void ATextThatIsTooLongIsRefusedAsAWhole([Values] bool byKeyboard)
    {
        // Four characters just fit. Assigning "fours" is refused without being cut to fit and
        // raises no event, so "value four" remains the sole report.
        Json.Overwrite(_field, """{ "_maxCharacters": 4, "_limitTouchKeyboard": false }""");
        _field.Value = "four";
        if (byKeyboard)
        {
            Run.Play(() => Player.Tap("InputField"));
            Write("s");
            // A text that was refused does not wait in the keyboard until there is room.
            Write("\b");
            // Had the refused "s" stayed in the keyboard's text, the backspace would have removed
            // that and left "four".
            Assert.That(_field.Value, Is.EqualTo("fou"));
        }
        else
        {
            _field.Value = "fours";
            Assert.That((_field.Value, TakeHeard()), Is.EqualTo(("four", "value four")));
        }
        Assert.That(Run.Log.Count(e => e.Text == "Text length more than maximum characters"), Is.EqualTo(1));
    }

    /// <summary>
    /// One visible character can span several UTF-16 units: two emoji with a joiner, a thumb with a
    /// skin tone, an e with a combining accent. Removing a single unit would leave a broken
    /// remainder.
    /// </summary>
    [TestCase("a👩‍🍳", "a")]
    [TestCase("👍🏽", "")]
    [TestCase("e\u0301", "")]
    [TestCase("", "")]
    public void AHeldBackspaceDeletesWholeCharacters(string before, string after)
    {
        _field.Value = before;
        Run.Play(() => Player.Tap("InputField"));
        Clock.SetUtcNow(new(2026, 1, 1));
        _field.BackspacePressed = true;
        // At 60 frames a second, two frames make 33 ms, too short for a held key; the next two
        // bring it to 67 ms, and one character goes.
        Run.Step(2);
        _field.BackspacePressed = true;
        Assert.That(_field.Value, Is.EqualTo(before), "Not before 50 ms");
        Run.Step(2);
        _field.BackspacePressed = true;
        _field.BackspacePressed = false;
        Run.Step();
        // With an empty start nothing is deleted, so the placeholder stays hidden as the tap left
        // it. It comes back when a deletion empties the text.
        Assert.That((_field.Value, _field.Placeholder.Visible), Is.EqualTo((after, after != before && after == "")));

        _field.Value = before;
        // The keyboard holds a text of its own, so both are given the same start before its key is
        // pressed.
        OnScreenKeyboard.Current!.Text = before;
        Write("\b");
        Assert.That(_field.Value, Is.EqualTo(after), "The keyboard's own key");
    }

    /// <summary>
    /// The tap drops the selection, so "a" is appended to "Ann"; the other two cases replace the
    /// whole selected value.
    /// </summary>
    [TestCase("M", "M")]
    [TestCase("\b", "")]
    [TestCase("tap", "Anna")]
    public void WhatIsTypedReplacesASelectedText(string typed, string after)
    {
        _field.Value = "Ann";
        _field.Select();
        Run.Step();
        Assert.That((_field.Selection!.Object.Active, _field.Selection.Size), Is.EqualTo((true, _field.Text.TextSize)));
        if (typed == "tap")
            Run.Play(() => Player.Tap("InputField"));
        Write(typed == "tap" ? "a" : typed);
        Assert.That((_field.Value, _field.Selection.Object.Active), Is.EqualTo((after, false)));
    }

    [Test]
    public void OnlyEnterConfirms()
    {
        _field.Entered += () => Heard.Add("entered");
        // The dot closes a round, so the joined string shows which ending raised what: "entered"
        // follows "end " in the last round alone. Switching the object on after end() undoes the
        // round that switched it off.
        foreach (var end in (Action[])[() => Player.Press(Key.Escape), () => _field.Object.SetActive(false), () => Write("\n")])
        {
            _field.Object.SetActive(true);
            _field.Select();
            end();
            _field.Object.SetActive(true);
            Run.Step();
            Heard.Add(".");
        }
        Assert.That(TakeHeard(), Is.EqualTo("end , ., end , ., end , entered, ."));
    }

    [Test]
    public void AMaskShowsMoreThanTheValue()
    {
        // The mask is a format applied to the displayed text alone. Assigning an equal value again
        // is still reported, hence two events.
        _field.TextMask = "@{0}";
        _field.Value = "ann";
        _field.Value = "ann";
        Assert.That((_field.Value, _field.Text.Value, TakeHeard()), Is.EqualTo(("ann", "@ann", "value ann, value ann")));
    }

    [Test]
    public void AnArabicNameGrowsFromTheRight()
    {
        _field.Object.Destroy();
        // The language is set before Place, so the new field is created under it. Further text
        // must then push the caret left, by more than half a unit.
        Font.Language = "ar";
        Place();
        Run.Play(() => Player.Tap("InputField"));
        Write("نولا");
        var caret = _field.Caret!.Position.X;
        Write("نولا");
        Assert.That(_field.Caret.Position.X, Is.LessThan(caret - 0.5f));
    }

    [Test]
    public void TheCaretBlinksBehindTheLastCharacter()
    {
        Run.Play(() => Player.Tap("InputField"));
        var empty = _field.Caret!.Position.X;
        Write("mmm");
        Assert.That(_field.Caret.Position.X - empty, Is.EqualTo(_field.Text.TextSize.X).Within(0.1));
        // An empty field has its caret at the left edge of the text area, half the boundary's
        // width from the middle.
        Assert.That(empty, Is.EqualTo(-_field.Text.Boundary.X / 2).Within(0.15));

        // Records changes rather than frames. The list starts from an assumed visible caret, so
        // the first entry is the first time it goes dark; 120 frames must hold six changes.
        var turns = new List<bool>();
        for (var i = 0; i < 120; i++)
        {
            Run.Step();
            if (turns.LastOrDefault(true) != _field.CaretRenderer!.Enabled)
                turns.Add(_field.CaretRenderer.Enabled);
        }
        Assert.That(turns, Is.EqualTo(new[] { false, true, false, true, false, true }));
    }

    private void Write(string text) => Run.Play(() => Player.Type(text));
}
