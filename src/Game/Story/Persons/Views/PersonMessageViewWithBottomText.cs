namespace Lumora.Story;

public sealed class PersonMessageViewWithBottomText : BasePersonMessageView
{
    [Stored] private Text _bottomText = null!;
    [Stored] private PersonNameLabel? _name;

    public Task DoShow(Person person, ChatEmotion emotion, string upperText, string bottomText)
    {
        _bottomText.Value = bottomText;
        return DoShowAnimation(person, emotion, upperText);
    }

    protected override void OnSetPerson(PersonConfig person)
    {
        if (_name != null)
            _name.SetPerson(person);
    }
}
