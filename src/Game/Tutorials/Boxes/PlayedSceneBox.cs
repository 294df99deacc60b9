using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>What a <see cref="PlayedSceneBox{T}"/> is told when it opens.</summary>
public class PlayedSceneParam : TutorialTokenInfoBox.TutorialTokenInfoBoxParam
{
    /// <summary>A smaller text below the speech, in the player's language.</summary>
    public string BottomText { get; init; } = "";
}

/// <summary>
/// A box in which somebody speaks while pictures of tokens and cells play what is meant. Nothing can be tapped until that scene has ended.
/// </summary>
public abstract class PlayedSceneBox<T> : TokenSceneBox<T> where T : PlayedSceneParam, new()
{
    protected const float IconSize = 0.9f;
    protected const float MoveTime = 0.676f;
    /// <summary>The hand's size. It is smaller than on the board, because there is less room.</summary>
    protected const float HandScale = 0.8f;

    private const string PooledIcon = "TokenSpriteElement";

    [Stored] private PersonMessageViewWithBottomText _messageView = null!;

    private CancellationTokenSource? _playing;

    protected sealed override BasePersonMessageView Speaker => _messageView;

    protected sealed override Task Speak() =>
        _messageView.DoShow(ViewParam.Person, ViewParam.Emotion, ViewParam.Text, ViewParam.BottomText);

    /// <param name="playing">Cancelled as soon as the box begins to close.</param>
    protected abstract Task Play(CancellationToken playing);

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        AllowTap(false);
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        PlayScene().Forget();
    }

    protected override void OnCloseStart()
    {
        _playing?.Cancel();
        base.OnCloseStart();
    }

    /// <summary>Plays a tween to its end, and stops it when the scene is cancelled.</summary>
    protected static async Task Run(Tween tween, CancellationToken playing)
    {
        try
        {
            await tween.Completed(playing);
        }
        finally
        {
            tween.Kill();
        }
    }

    /// <summary>The bounce of a token that lands on a cell of the box.</summary>
    protected static Sequence GetScaleSequence(Transform thing) => new Sequence()
        .Append(thing.DOScaleXY(1.7f, 0.2f).With(Eases.InOutSine))
        .Append(thing.DOScaleXY(0.8f, 0.2f).With(Eases.InOutSine))
        .Append(thing.DOScaleXY(1.1f, 0.2f).With(Eases.InOutSine))
        .Append(thing.DOScaleXY(1, 0.1f).With(Eases.InOutSine));

    /// <summary>Takes a token's picture from the pool and lays it on a cell. Give it back with <see cref="ReleaseIcon"/>.</summary>
    protected static TokenSpriteElement TakeIcon(Transform cell)
    {
        var icon = MergePool.Get<TokenSpriteElement>(PooledIcon)!;
        icon.Object.SetupToParent(cell.Object);
        return icon;
    }

    protected static void ReleaseIcon(TokenSpriteElement icon)
    {
        icon.Cancel();
        icon.SetAlpha(1);
        icon.Object.SetLayer(LayerHelper.Page, withChildren: true);
        MergePool.Release(icon);
    }

    private async Task PlayScene()
    {
        // The watch ends a lesson on whose screen nothing can be touched, unless a blocker shows that something is under way.
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        using var playing = _playing = CancellationTokenSource.CreateLinkedTokenSource(Alive);
        try
        {
            await Play(playing.Token);
        }
        finally
        {
            _playing = null;
        }
    }
}
