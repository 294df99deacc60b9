using Lumora.Localization;

namespace Lumora.Story;

/// <summary>Somebody whom the player has yet to meet. All look the same, and a tap tells how they meet.</summary>
public sealed class LockedPhoneListItem : BasePhoneListItem
{
    [Stored] private BaseButton _button = null!;
    [Stored] private Text _words = null!;
    [Stored] private Transform _lock = null!;

    protected override void OnWake() => _button.Click += () =>
    {
        _words.Value = WayToMeet();
        _lock.Change();
        Sounds.Merge.m_move_no.PlaySound();
    };

    protected override void SetupView() => _words.Value = Texts.Page.Phone.UnknowContact;

    private string WayToMeet()
    {
        if (Person.Config()?.ProgressionLock is { HasLevelLock: true, LevelLock: var level })
            return Texts.PhoneList.Item.ReachLevel(level);
        var introduction = Person == Person.Unknown ? null : EpisodeStorage.EpisodeList.FirstOrDefault(story => story.Config?.PersonToUnlock == Person);
        return introduction switch
        {
            null => Texts.PhoneList.Item.NobodyThere,
            { IsLevelReached: false } => Texts.PhoneList.Item.ReachLevel(introduction.RequiredLevel),
            { Person: var friend } when friend.IsUnlocked() => Texts.PhoneList.Item.Introduces(friend.Name()),
            _ => Texts.PhoneList.Item.MeetLater,
        };
    }
}
