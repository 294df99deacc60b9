namespace Lumora.Meta;

/// <summary>The tile of one mission in the row of its chapter. The last tile is wider and always shows a gift.</summary>
public sealed class ChaptersMissionView : ListElement, IClickable
{
    [Stored] private SceneObject _completedState = null!, _lockedState = null!, _selectedFrame = null!;
    [Stored] private Image _background = null!, _episodeIcon = null!, _dialogueIcon = null!, _decorIcon = null!, _trendIcon = null!;
    [Stored] private Sprite _availableSprite = null!, _lockedSprite = null!, _completedSprite = null!;

    public event Action<ChaptersMissionView>? Clicked;

    public BaseMissionData MissionData { get; private set; } = null!;

    /// <param name="isCurrent">Whether it is the first mission that is not completed.</param>
    public void SetData(BaseMissionData mission, bool isCurrent, bool isLast)
    {
        MissionData = mission;
        SetSelectedState(false);
        _background.Sprite = mission.IsCompleted ? _completedSprite : isCurrent ? _availableSprite : _lockedSprite;
        _completedState.SetActive(mission.IsCompleted);
        _lockedState.SetActive(!mission.IsCompleted && !isCurrent);

        var showsKind = isCurrent && !isLast && !mission.IsCompleted;
        var episode = showsKind ? mission.FindEpisode() : null;
        _decorIcon.Object.SetActive(showsKind && mission.MissionType == MissionType.RoomTask);
        _trendIcon.Object.SetActive(showsKind && mission.MissionType == MissionType.ZIRO);
        _dialogueIcon.Object.SetActive(episode is { IsEpisode: false });
        _episodeIcon.Sprite = episode is { IsEpisode: true } ? episode.Avatars()?.SmallAvatar : null;
        _episodeIcon.Object.SetActive(!_episodeIcon.IsSpriteMissing);
    }

    public void SetSelectedState(bool isSelected) => _selectedFrame.SetActive(isSelected);

    public void OnClick()
    {
        ClickSoundHelper.Play(ClickSound.Regular);
        Clicked.Raise(this);
    }
}
