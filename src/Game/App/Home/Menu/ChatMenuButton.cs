/*
 * Keeps the person last passed to PersonUnlocked until TryShowNewContactView presents them in a
 * bubble. A newer person replaces one who has not been shown yet, and releasing the button removes
 * the bubble early.
 */
using Lumora.Story;

namespace Lumora;

/// <summary>Leads to the phone, and presents the person who was unlocked last.</summary>
public sealed class ChatMenuButton : MenuButton
{
    [Stored] private NewContactView _newContactView = null!;

    private Person _unlockedPerson = Person.Unknown;

    public static event Action? NewContactShowed;

    public void PersonUnlocked(Person person) => _unlockedPerson = person;

    public async Task TryShowNewContactView()
    {
        // The field is cleared before the wait below, so a second call during the bubble returns
        // here.
        if (_unlockedPerson == Person.Unknown)
            return;
        (var person, _unlockedPerson) = (_unlockedPerson, Person.Unknown);
        // Also goes on when OnUp hides the bubble, so the person is still recorded.
        await _newContactView.Show(person);
        NarrativeDataManager.SetUnlockedPerson(person);
        NewContactShowed.Raise();
    }

    public override void OnUp(InputPoint point)
    {
        base.OnUp(point);
        _newContactView.Hide();
    }
}
