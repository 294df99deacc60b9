using Lumora.Story;

namespace Lumora.Meta;

/// <summary>The large picture of the selected mission: its icon on a rhombus or, for a story, the person or the icon of a chat on a disc.</summary>
public sealed class MissionsToDoPopupBadge : Element
{
    /// <summary>The rhombus with the icons of all missions but stories.</summary>
    [Stored] private SceneObject _rhombusBackground = null!;
    /// <summary>The disc with the person or the chat icon of a story.</summary>
    [Stored] private SceneObject _circleBackground = null!;
    [Stored] private Image _episodeIcon = null!, _dialogueIcon = null!, _decorIcon = null!, _trendIcon = null!;

    public void SetData(BaseMissionData mission, EpisodeConfig? episode)
    {
        _rhombusBackground.SetActive(mission.MissionType != MissionType.Episode);
        _decorIcon.Object.SetActive(mission.MissionType == MissionType.RoomTask);
        _trendIcon.Object.SetActive(mission.MissionType == MissionType.ZIRO);
        _circleBackground.SetActive(episode != null);
        _episodeIcon.Sprite = episode?.Avatars()?.BigAvatar;
        _episodeIcon.Object.SetActive(!_episodeIcon.IsSpriteMissing);
        _dialogueIcon.Object.SetActive(episode is { IsEpisode: false });
    }
}
