/*
 * Shows two speech bubbles with the same person, mood and text, and moves both on at each press of
 * the button. Build shows the first turn itself, so Play sees the first person without a tap.
 */
using Lumora.Localization;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>Both speech bubbles, with every person and every mood in turn.</summary>
public sealed class SpeechBubblesScene : TestScene
{
    private PersonMessageViewWithNameLabel _named = null!;
    private PersonMessageViewWithBottomText _footed = null!;
    private int _turn;

    protected override void Build()
    {
        _named = Show("Toolkit/PersonMessageWithName", new(0, 6, 0)).Get<PersonMessageViewWithNameLabel>()!;
        _footed = Show("Toolkit/PersonMessageWithBottomText", new(0, 0, 0)).Get<PersonMessageViewWithBottomText>()!;
        AddButton("Next", new(0, -6, 0), () => Next().Forget());
        Next().Forget();
    }

    public override async Task Play(Player player)
    {
        await player.See("Zudo");
        await player.Tap("Do Next");
        await player.See("Baron");
        await player.See(nameof(ChatEmotion.Discontent));
    }

    private async Task Next()
    {
        var (persons, emotions) = (Enum.GetValues<Person>(), Enum.GetValues<ChatEmotion>());
        // Both picks use the same turn, which grows only after the second. Each list wraps at its
        // own length: with 5 persons and 3 moods, turn 4 would take persons[4] and emotions[1].
        var (person, emotion) = (persons[_turn % persons.Length], emotions[_turn++ % emotions.Length]);
        var text = TextLocalization.GetTranslations("Dialogues/Episode1_3/YouveGot");
        await Task.WhenAll(_named.DoHide(), _footed.DoHide());
        await Task.WhenAll(_named.DoShow(person, emotion, text), _footed.DoShow(person, emotion, text, emotion.ToString()));
    }
}
