namespace Lumora.Story;

/// <summary>The speech bubble with which a person talks to the player in a popup or a box.</summary>
public abstract class BasePersonMessageView : Component
{
    [Stored] private Text _labelMessage = null!;
    [Stored] private PersonAvatar _avatar = null!;
    [Stored] private BaseUiAnimation _animation = null!;
    /// <summary>The group with which the surrounding box fades. The person's figure joins it while it is in use.</summary>
    [Stored] private FadeGroup? _fadeGroup;

    public void SetPerson(Person person)
    {
        var config = PersonManager.ConfigOrNeutral(person);
        LeaveFadeGroup();
        _avatar.SetPerson(config);
        if (_fadeGroup != null && _avatar.Figure is { } figure)
            _fadeGroup.SkeletonAnimations.Add(figure);
        OnSetPerson(config);
    }

    public Task ShowEmotion(ChatEmotion emotion) => _avatar.ShowEmotion(emotion);

    public Task DoShowAnimation(Person person, ChatEmotion emotion, string text)
    {
        SetPerson(person);
        _labelMessage.Value = text;
        ShowEmotion(emotion).Forget();
        return _animation.DoShow(0);
    }

    public async Task DoHide()
    {
        await _animation.DoHide(0);
        LeaveFadeGroup();
    }

    public void Hide()
    {
        _animation.Hide();
        LeaveFadeGroup();
    }

    protected virtual void OnSetPerson(PersonConfig person) { }

    private void LeaveFadeGroup()
    {
        if (_fadeGroup != null && _avatar.Figure is { } figure)
            _fadeGroup.SkeletonAnimations.Remove(figure);
    }
}
