using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The box that introduces generators which need no tap: one throws tokens onto the cells around it.</summary>
public sealed class TutorialAutoParentInfoBox : PlayedSceneBox<TutorialAutoParentInfoBox.TutorialAutoParentInfoBoxParam>
{
    public sealed class TutorialAutoParentInfoBoxParam : PlayedSceneParam
    {
        public TokenType ParentType { get; init; }
        public int ParentLevel { get; init; }
    }

    private const int GridSize = 3;
    private const float Pause = 0.3f;

    /// <summary>The cells onto which the generator throws tokens, in this order.</summary>
    private static readonly (int X, int Y)[] SpawnCoords = [(0, 0), (0, 1), (1, 2), (2, 1), (2, 0), (1, 0)];
    /// <summary>Where a token stands in its cell: a little above the middle.</summary>
    private static readonly Vector3 ToastOffset = new(-0.06f, 0.06f, 0);

    /// <summary>The cells of the small board, column by column, each from the top.</summary>
    [Stored] private Transform[] _cells = [];
    [Stored] private TokenSpriteElement _parentElement = null!;
    [Stored] private GeneratorGlowView _parentGlow = null!;
    /// <summary>Fades all that stands on the cells.</summary>
    [Stored] private FadeGroup _fadeGroup = null!;

    private readonly List<TokenSpriteElement> _tokenViews = [];

    public static int GetCellIndex(int x, int y) => x * GridSize + y;

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        _fadeGroup.SetAlpha(0);
        _parentElement.LoadIcon(ViewParam.ParentType, ViewParam.ParentLevel).Forget();
        foreach (var (x, y) in SpawnCoords)
        {
            var icon = TakeIcon(_cells[GetCellIndex(x, y)]);
            icon.LoadIcon(ViewParam.TokenType, 1, IconSize, showIcon: false).Forget();
            _tokenViews.Add(icon);
        }
    }

    protected override async Task DoShow()
    {
        await Task.WhenAll(base.DoShow(), _fadeGroup.Fade(1, 0.3f, FadeElements.All).Ended(Alive));
        _parentGlow.UpdateEnergyVfx(true);
    }

    protected override async Task Play(CancellationToken playing)
    {
        var flight = new Sequence().Interval(Pause);
        foreach (var icon in _tokenViews)
        {
            icon.Transform.Position = _parentElement.Transform.Position with { Z = icon.Transform.Position.Z };
            flight.Call(() =>
            {
                icon.ShowIcon();
                Sounds.Merge.m_obj_add.PlaySound();
            });
            flight.Append(icon.Transform.MoveLocalTo(ToastOffset, MoveTime).With(Eases.OutSine)).Join(GetScaleSequence(icon.Transform));
        }
        await Run(flight, playing);
        AllowTap(true);
    }

    protected override Task DoHide()
    {
        _parentGlow.StopVfx();
        return Task.WhenAll(base.DoHide(), _fadeGroup.Fade(0, 0.2f, FadeElements.All).Ended(Alive));
    }

    protected override void OnCloseComplete()
    {
        _parentElement.Cancel();
        _tokenViews.ForEach(ReleaseIcon);
        _tokenViews.Clear();
        base.OnCloseComplete();
    }
}
