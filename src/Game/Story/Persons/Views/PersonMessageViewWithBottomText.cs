/*
 * Adds a second text to the speech bubble, filled before the base class sets the person and starts
 * the show animation.
 */
namespace Lumora.Story;

public sealed class PersonMessageViewWithBottomText : BasePersonMessageView
{
    [Stored] private Text _bottomText = null!;

    public Task DoShow(Person person, ChatEmotion emotion, string upperText, string bottomText)
    {
        _bottomText.Value = bottomText;
        return DoShowAnimation(person, emotion, upperText);
    }
}
