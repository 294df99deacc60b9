using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A box that shows a generator and the first levels of the two chains that come out of it.</summary>
public sealed class TutorialRareTokenInfoBox : TokenSceneBox<TutorialRareTokenInfoBox.TutorialRareTokenInfoBoxParam>
{
    public sealed class TutorialRareTokenInfoBoxParam : TokenSceneParam
    {
        /// <summary>The second of the two chains. <see cref="TokenSceneParam.TokenType"/> is the first.</summary>
        public TokenType TokenTypeB { get; init; }
        public TokenType ParentType { get; init; }
        public int ParentLevel { get; init; }
        /// <summary>What the person says, in the player's language.</summary>
        public string Text { get; init; } = TextLocalization.GetTranslations("Common/Common");
    }

    private const int LevelsOfEach = 4;

    [Stored] private PersonMessageViewWithNameLabel _messageView = null!;
    /// <summary>The pictures of the tokens: four of the first chain, then four of the second, each from level 1 on.</summary>
    [Stored] private TokenSpriteElement[] _tokenViews = [];
    [Stored] private TokenSpriteElement _tokenViewsParent = null!;

    protected override BasePersonMessageView Speaker => _messageView;

    protected override Task Speak() => _messageView.DoShow(ViewParam.Person, ViewParam.Emotion, ViewParam.Text);

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        foreach (var (i, view) in _tokenViews.Index())
            view.LoadIcon(i < LevelsOfEach ? ViewParam.TokenType : ViewParam.TokenTypeB, i % LevelsOfEach + 1).Forget();
        _tokenViewsParent.LoadIcon(ViewParam.ParentType, ViewParam.ParentLevel).Forget();
    }

    protected override void OnCloseComplete()
    {
        foreach (var view in _tokenViews)
            view.Cancel();
        _tokenViewsParent.Cancel();
        base.OnCloseComplete();
    }
}
