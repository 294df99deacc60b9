namespace Lumora.Story;

/// <summary>A chat has no banner: its card shows the two who talk.</summary>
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
