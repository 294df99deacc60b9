namespace Lumora.Story;

/// <summary>The picture on a chat's card, which shows the two who talk because a chat has no banner.</summary>
public sealed class DialogueListItemContentView : BaseEpisodeListItemContentView
{
    [Stored] private Image _avatar = null!, _ring = null!;

    public override void Init(EpisodeConfig episode, bool isUnlocked)
    {
        var person = PersonManager.ConfigOrNeutral(episode.Person);
        _avatar.Sprite = person.Avatar;
        _ring.Color = person.ChatMessageColor;
    }
}
