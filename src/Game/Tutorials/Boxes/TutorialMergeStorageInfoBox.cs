using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The box that introduces the storage: the hand drags tokens into it, and they come out again.</summary>
public sealed class TutorialMergeStorageInfoBox : PlayedSceneBox<TutorialMergeStorageInfoBox.TutorialMergeStorageInfoBoxParam>
{
    public sealed class TutorialMergeStorageInfoBoxParam : PlayedSceneParam;

    /// <summary>How long the hand takes to press, drag and let go, in seconds.</summary>
    private const float DragTime = 1.676f;
    private const float FadeTime = 0.2f, ShrinkTime = 0.1f;
    private const float StoredTime = 1, Pause = 0.3f;

    private static readonly int[] Levels = [6, 1, 7];

    [Stored] private Transform[] _cells = [];
    /// <summary>The tokens' pictures, one for each cell.</summary>
    [Stored] private TokenSpriteElement[] _tokenIcons = [];
    [Stored] private Transform _storage = null!;

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        var last = TokensConfig.GetMaxLevel(ViewParam.TokenType);
        foreach (var (i, icon) in _tokenIcons.Index())
        {
            icon.Object.SetupToParent(_cells[i].Object);
            icon.SetAlpha(1);
            icon.LoadIcon(ViewParam.TokenType, Math.Min(Levels[i], last)).Forget();
        }
    }

    protected override async Task Play(CancellationToken playing)
    {
        try
        {
            foreach (var (i, icon) in _tokenIcons.Index())
                await PutIn(icon, _cells[i], playing);
        }
        finally
        {
            // The hand goes back to its pool and would take along the token that it holds.
            foreach (var (i, icon) in _tokenIcons.Index())
                icon.Transform.Parent = _cells[i];
            TutorialHand.DoHide().Forget();
        }
        await Wait.Seconds(StoredTime, playing);
        await TakeOut(playing);
        AllowTap(true);
    }

    protected override void OnCloseComplete()
    {
        foreach (var icon in _tokenIcons)
            icon.Cancel();
        base.OnCloseComplete();
    }

    private async Task PutIn(TokenSpriteElement icon, Transform cell, CancellationToken playing)
    {
        if (await TutorialHand.DoPointAndMove(icon.Transform.Position.AsVector2(), _storage.Position.AsVector2(), MoveTime) is { } hand)
        {
            hand.SetScale(HandScale);
            icon.Transform.Parent = hand.SkeletonViewTransform;
        }
        await Wait.Seconds(DragTime, playing);
        icon.Transform.Parent = cell;
        TutorialHand.DoHide().Forget();
        icon.DOFade(0, FadeTime, multiply: false).With(Eases.InQuad);
        icon.Transform.DOScaleXY(0.4f, ShrinkTime).With(Eases.InQuad);
        Bounce();
        Sounds.Merge.m_obj_drop.PlaySound();
    }

    private Task TakeOut(CancellationToken playing)
    {
        var flight = new Sequence().Interval(Pause);
        foreach (var icon in _tokenIcons)
        {
            icon.Transform.KillTweens();
            icon.Transform.Position = _storage.Position with { Z = icon.Transform.Position.Z };
            icon.Transform.SetLocalScaleXY(0);
            icon.SetAlpha(1);
            flight.Call(() =>
            {
                Bounce();
                Sounds.Merge.m_obj_add.PlaySound();
            });
            flight.Append(icon.Transform.MoveLocalTo(Vector3.Zero, MoveTime).With(Eases.OutSine)).Join(GetScaleSequence(icon.Transform));
        }
        return Run(flight, playing);
    }

    private void Bounce()
    {
        _storage.KillTweens(complete: true);
        _storage.PunchScale(new(0.12f, 0.12f, 0), 0.35f, 8, 0.5f);
    }
}
