namespace Lumora.Story;

/// <summary>A person's face in a ring of the person's colour: the moving figure, or the still picture of somebody who has none.</summary>
public sealed class PersonAvatar : Component
{
    [Stored] private Image _imageAvatar = null!;
    [Stored] private SkeletonAnimation _skeletonAvatar = null!;
    /// <summary>The images that take the person's colour. They keep their own transparency.</summary>
    [Stored] private Image[] _imageColoredSprites = [];

    /// <summary>The moving figure. Null while the still picture is shown.</summary>
    public SkeletonAnimation? Figure => _skeletonAvatar.Object.ActiveSelf ? _skeletonAvatar : null;

    public void SetPerson(PersonConfig person)
    {
        var figure = person.SkeletonData;
        _skeletonAvatar.Object.SetActive(figure != null);
        _imageAvatar.Object.SetActive(figure == null);
        if (figure != null)
        {
            _skeletonAvatar.Data = figure;
        }
        else
        {
            _imageAvatar.Sprite = person.Avatar;
            _imageAvatar.SetNativeSize();
        }
        foreach (var image in _imageColoredSprites)
            image.Color = person.ChatMessageColor with { A = image.Color.A };
    }

    /// <summary>Plays an emotion, and keeps its last pose. The task also ends when the clip is replaced or cannot be played.</summary>
    public async Task ShowEmotion(ChatEmotion emotion)
    {
        if (Figure is not { } figure)
            return;
        try
        {
            await figure.SetAnimation(0, emotion.AnimationName(), loop: false).Ended(Alive).DoneWith(Alive);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e);
        }
    }
}
