using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>What the boxes are told in which things move.</summary>
public class PlayedSceneParam : TutorialTokenInfoBox.TutorialTokenInfoBoxParam
{
    /// <summary>Smaller, below the text. In the player's language.</summary>
    public string BottomText { get; init; } = "";
}

/// <summary>While somebody speaks, things of the board show what is meant. Until they have, nothing can be tapped.</summary>
public abstract class PlayedSceneBox<T> : TokenSceneBox<T> where T : PlayedSceneParam, new()
{
    protected const float IconSize = 0.9f;
    protected const float MoveTime = 0.676f;
    /// <summary>The hand covers less of what it drags than on the board, where there is more room.</summary>
    protected const float HandScale = 0.8f;

    private const string PooledIcon = "TokenSpriteElement";

    [Stored] private PersonMessageViewWithBottomText _messageView = null!;

    private CancellationTokenSource? _playing;

    protected sealed override BasePersonMessageView Speaker => _messageView;

    protected sealed override Task Speak() =>
        _messageView.DoShow(ViewParam.Person, ViewParam.Emotion, ViewParam.Text, ViewParam.BottomText);

    /// <param name="playing">Ends as soon as the box begins to close.</param>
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

    /// <summary>A tween that does not outlive the scene.</summary>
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

    /// <summary>Something lands, and wobbles until it lies still.</summary>
    protected static Sequence GetScaleSequence(Transform thing) => new Sequence()
        .Append(thing.DOScaleXY(1.7f, 0.2f).With(Eases.InOutSine))
        .Append(thing.DOScaleXY(0.8f, 0.2f).With(Eases.InOutSine))
        .Append(thing.DOScaleXY(1.1f, 0.2f).With(Eases.InOutSine))
        .Append(thing.DOScaleXY(1, 0.1f).With(Eases.InOutSine));

    /// <summary>One that lies on a cell. Give it back with <see cref="ReleaseIcon"/>.</summary>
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
        // A lesson on whose screen nothing can be touched and nothing is under way would be given up.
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
