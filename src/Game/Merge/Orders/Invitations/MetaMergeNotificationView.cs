using Lumora.Data;
using Lumora.Story;

namespace Lumora.Merge;

/// <summary>
/// The invitation beside the order strip that leads to the room, or to the phone. The one to the phone shows the faces of those who have something to
/// tell.
/// </summary>
public sealed class MetaMergeNotificationView : BaseMetaMergeNotification, Velmoran.ObjectPool.IReleasable
{
    public enum NotificationType { Decor = 0, Chat = 1, DynamicOffer = 2 }

    public const string PoolKey = "MetaMergeNotificationView";
    private const double PersonTime = 10;

    [Stored] private Image _image = null!;
    [Stored] private Transform _skeletonAnimationContainer = null!;
    [Stored] private SpriteMask _characterSpriteMask = null!;
    [Stored] private Sprite _spriteDecor = null!;

    private readonly List<Person> _persons = [];
    private Tween? _chatNotificationSequence;
    private SkeletonAnimation? _loadedAnimation;

    /// <summary>The person whose face the invitation to the phone shows. Unknown when there is nobody.</summary>
    public Person CurrentChatPerson { get; private set; } = Person.Unknown;

    public void SetType(NotificationType type)
    {
        Type = type;
        OnReleased();
        var isChat = _characterSpriteMask.Enabled = type == NotificationType.Chat;
        _image.Object.SetActive(!isChat);
        if (isChat)
        {
            UpdatePersonsList(updateAnimation: true);
            return;
        }
        _image.Sprite = _spriteDecor;
        _image.SetNativeSize();
    }

    /// <param name="updateAnimation">Whether a person on show who has nothing more to tell is replaced at once.</param>
    public void UpdatePersonsList(bool updateAnimation)
    {
        _persons.Clear();
        _persons.AddRange(PersonManager.GetUnlockedPersons().Where(HasSomethingToTell));
        if (!updateAnimation)
            return;
        if (!_persons.Contains(CurrentChatPerson))
            ShowNextPerson().Forget();
        StartCycling();
    }

    public override Task DoShow()
    {
        StartCycling();
        return base.DoShow();
    }

    public override void Hide()
    {
        Clear();
        base.Hide();
    }

    public void Clear() => _chatNotificationSequence?.Kill();

    public void OnReleased()
    {
        Clear();
        ReleaseAvatar();
        _persons.Clear();
        CurrentChatPerson = Person.Unknown;
    }

    // This is stricter than the phone's badge, which also counts a chat that is opened but not paid for.
    private static bool HasSomethingToTell(Person person) =>
        person.FindNextStory() is { } story && ChatItemNotification.IsWithinReach(story)
        && (story.IsEpisode || story.IsPurchased || PlayerDataManager.Stars >= story.RequiredStars);

    private void StartCycling()
    {
        Clear();
        if (_persons.Count > 1)
            _chatNotificationSequence = new Sequence().Interval(PersonTime).Call(() => ShowNextPerson().Forget()).Loop(-1).EndWith(this);
    }

    // A later change replaces the clip or releases the figure, and so ends this flow.
    private async Task ShowNextPerson()
    {
        if (_loadedAnimation != null)
        {
            NextPerson().Config()?.SkeletonData?.DefaultSkin.Prepare();
            await _loadedAnimation.SetAnimation(0, "merge/dissapear", loop: false).Completed(Alive);
        }
        ReleaseAvatar();
        CurrentChatPerson = NextPerson();
        if (CurrentChatPerson == Person.Unknown || CurrentChatPerson.Config()?.SkeletonData is not { } figure)
            return;

        figure.DefaultSkin.PrepareWithoutWaiting();
        var avatar = _loadedAnimation = MergePool.Get<SkeletonAnimation>($"NotificationAnimation{CurrentChatPerson}")!;
        avatar.Object.SetupToParent(_skeletonAnimationContainer.Object);
        // The figure is loaded at its first turn and not together with the pool.
        if (avatar.Data != figure)
            avatar.Data = figure;
        avatar.ClearState();
        var greeting = avatar.SetAnimation(0, "merge/happy", loop: false);
        avatar.Update(0);
        await greeting.Completed(avatar.Alive);
        avatar.SetAnimation(0, "merge/idle", loop: true);
    }

    private Person NextPerson() => _persons.Count == 0 ? Person.Unknown : _persons[(_persons.IndexOf(CurrentChatPerson) + 1) % _persons.Count];

    private void ReleaseAvatar()
    {
        var avatar = _loadedAnimation;
        _loadedAnimation = null;
        MergePool.Release(avatar);
    }
}
