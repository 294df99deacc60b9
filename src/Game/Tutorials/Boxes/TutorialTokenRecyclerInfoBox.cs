using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The box that introduces the swap cupboard: the hand feeds it, and a tap brings another token. Then the box closes by itself.</summary>
public sealed class TutorialTokenRecyclerInfoBox : PlayedSceneBox<TutorialAutoParentInfoBox.TutorialAutoParentInfoBoxParam>
{
    public sealed class TransformArray
    {
        public Transform[] Transforms = [];

        public Transform this[int index] => Transforms[index];
    }

    private const TokenType TargetTokenType = TokenType.Clothes;
    private const int TargetTokenLevel = 8;
    private const float DoorDelay = 0.55f, MoveDelay = 0.2f;
    private const float FlyTime = 0.3f, FadeTime = 0.2f, ChewTime = 0.75f;
    private const float SpawnDelay = 0.2f, SpawnTime = 0.4f, LastLook = 0.75f;
    /// <summary>The hand's depth, which is nearer than everything else in the box.</summary>
    private const float HandZ = -20;

    private static readonly int[] Levels = [2, 1, 3];

    /// <summary>The cells by row. The tokens lie in the last row, and what the cupboard gives for them lands in the first.</summary>
    [Stored] private TransformArray[] _cells = [];
    [Stored] private TokenRecycler _recycler = null!;

    private readonly List<TokenSpriteElement> _tokenViews = [];
    private int _recyclerLevel;
    private TutorialHandView? _hand;

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        _recyclerLevel = 0;
        _recycler.ClearProgressbars();
        _recycler.HideNotification(withAnimation: false);
        _recycler.PlayIdleAnimation();
        foreach (var (i, level) in Levels.Index())
        {
            var icon = TakeIcon(_cells[2][i]);
            icon.LoadIcon(ViewParam.TokenType, level, IconSize).Forget();
            _tokenViews.Add(icon);
        }
        _hand = TutorialPool.Get<TutorialHandView>(TutorialElement.TutorialHandView)!;
        _hand.Hide();
        _hand.SetScale(HandScale);
        _hand.Object.SetLayer(LayerHelper.MessageBox, withChildren: true);
    }

    protected override async Task Play(CancellationToken playing)
    {
        await RecycleTokens(playing);
        await Wait.Seconds(0.2, playing);
        await SpawnRecycledToken(playing);
        await Wait.Seconds(LastLook, playing);
        Close();
    }

    protected override void OnCloseComplete()
    {
        _tokenViews.ForEach(ReleaseIcon);
        _tokenViews.Clear();
        _recycler.StopAnimations();
        TutorialPool.Release(_hand);
        _hand = null;
        base.OnCloseComplete();
    }

    private async Task RecycleTokens(CancellationToken playing)
    {
        _hand!.Transform.Position = new(0, 0, HandZ);
        var door = _recycler.RecyclePoint.Position.AsVector2();
        foreach (var (i, icon) in _tokenViews.Index())
        {
            var place = icon.Transform;
            await Run(new Sequence()
                .Call(() => _hand.DoPointAndMoveOnce(place.Position.AsVector2(), door, FlyTime).Forget())
                .Interval(DoorDelay).Call(_recycler.PlayOpenDoorAnimation)
                .Interval(MoveDelay).Append(place.MoveTo(door, FlyTime))
                .Append(place.DOScaleXY(0, FadeTime)).Join(icon.DOFade(0, FadeTime, multiply: false)), playing);
            _recycler.FillProgressbar(_recyclerLevel, (i + 1f) / _tokenViews.Count);
            _recycler.PlayCloseDoorAnimation(playLoop: false);
            Sounds.Merge.m_obj_drop.PlaySound();
            await Wait.Seconds(ChewTime, playing);
        }
        _recycler.ShowNotification(withAnimation: true);
        _recyclerLevel++;
    }

    private async Task SpawnRecycledToken(CancellationToken playing)
    {
        var icon = _tokenViews[0];
        await icon.LoadIcon(TargetTokenType, TargetTokenLevel, IconSize);
        playing.ThrowIfCancellationRequested();
        icon.Transform.Parent = _cells[0][1];

        _hand!.Transform.Position = _recycler.Transform.Position with { Z = HandZ };
        await _hand.DoPointOnce();
        playing.ThrowIfCancellationRequested();

        _recycler.PlaySpawnAnimation();
        _recycler.ClearProgressbars();
        _recycler.HideNotification(withAnimation: true);
        Sounds.Merge.m_obj_add.PlaySound();
        await Run(new Sequence()
            .Interval(SpawnDelay).Append(icon.Transform.MoveLocalTo(Vector3.Zero, SpawnTime).With(Eases.InOutQuad))
            .Join(GetScaleSequence(icon.Transform)).Join(icon.DOFade(1, FadeTime, multiply: true)), playing);
    }
}
