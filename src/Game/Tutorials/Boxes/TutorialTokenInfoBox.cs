using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A box that shows the first levels of a chain side by side.</summary>
public sealed class TutorialTokenInfoBox : TokenSceneBox<TutorialTokenInfoBox.TutorialTokenInfoBoxParam>
{
    public class TutorialTokenInfoBoxParam : TokenSceneParam
    {
        /// <summary>What the person says, in the player's language.</summary>
        public string Text { get; init; } = "";
    }

    [Stored] private PersonMessageViewWithNameLabel _messageView = null!;
    /// <summary>The pictures of the tokens, from level 1 on.</summary>
    [Stored] private TokenSpriteElement[] _tokenViews = [];

    protected override BasePersonMessageView Speaker => _messageView;

    protected override Task Speak() => _messageView.DoShow(ViewParam.Person, ViewParam.Emotion, ViewParam.Text);

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        foreach (var (i, view) in _tokenViews.Index())
            view.LoadIcon(ViewParam.TokenType, i + 1).Forget();
    }

    protected override void OnCloseComplete()
    {
        foreach (var view in _tokenViews)
            view.Cancel();
        base.OnCloseComplete();
    }
}
