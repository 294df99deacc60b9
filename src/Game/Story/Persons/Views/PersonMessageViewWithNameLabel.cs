/*
 * Adds a name plate to the speech bubble; it is filled through OnSetPerson, so SetPerson alone
 * updates it too.
 */
namespace Lumora.Story;

public sealed class PersonMessageViewWithNameLabel : BasePersonMessageView
{
    [Stored] private PersonNameLabel _name = null!;

    public Task DoShow(Person person, ChatEmotion emotion, string text) => DoShowAnimation(person, emotion, text);

    protected override void OnSetPerson(PersonConfig person) => _name.SetPerson(person);
}
