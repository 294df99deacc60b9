using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>The rules of the recycler. Dropped tokens fill it, and on a new level it draws a token of a chain that the player knows.</summary>
public sealed partial class TokenRecyclerMechanics : BaseMergeMechanic
{
    private const float SwallowTime = 0.6f;

    /// <summary>The recyclers that are swallowing tokens now. A recycler is listed once for each of these tokens.</summary>
    private readonly List<TokenRecycler> _swallowing = [];

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.RegisterTokenFactory<RecyclerTokenModifier, TokenRecycler, RecyclerTokenConfig>("TokenRecycler");
        Game.ClickEventSender.Subscribe(new ModifierTypeCheckListener<RecyclerTokenModifier>(OnClick));
        Game.DropEventSender.Subscribe(new DropListener(OnDrop));
    }

    public override void Subscribe()
    {
        Game.RegularHoverEnter += OnHoverEnter;
        Game.RegularHoverExit += OnHoverExit;
        BaseToken.UseCalled += UseCalled;
        BaseToken.Released += OnTokenReleased;
        BaseMessageBox.OpenStart += CloseTooltip;
        BasePopup.OpenStart += CloseTooltip;
    }

    public override void Unsubscribe()
    {
        Game.RegularHoverEnter -= OnHoverEnter;
        Game.RegularHoverExit -= OnHoverExit;
        BaseToken.UseCalled -= UseCalled;
        BaseToken.Released -= OnTokenReleased;
        BaseMessageBox.OpenStart -= CloseTooltip;
        BasePopup.OpenStart -= CloseTooltip;
        _swallowing.Clear();
        ReleaseBubble();
        DropTooltip();
    }

    private static TokenRecycler? TakerOf(TokenWrapper dragged, TokenWrapper? other) =>
        other != null && other != dragged && other.Token is TokenRecycler recycler && recycler.Config.IsRecyclable(dragged.TokenData) ? recycler : null;

    private static void OnHoverEnter(TokenWrapper dragged, TokenWrapper hovered)
    {
        if (TakerOf(dragged, hovered) is { MaxLevelReached: false } recycler)
            recycler.PlayOpenDoorAnimation();
    }

    /// <summary>
    /// Returns all tokens that the recycler can give, except the one that it offers now. They are only searched as the result is read.
    /// </summary>
    private static IEnumerable<TokenConfig> GetConfigs(TokenRecycler recycler)
    {
        var (seen, held, (min, max)) = (GameService.MainGameContainer.MergeDataManager, recycler.RolledToken, recycler.GetTokenRollLevels());
        return TokensConfig.Chains
            .Where(chain => !TokenHelper.IsParent(chain.Type) && seen.IsTokenTypeViewed(chain.Type))
            .SelectMany(static chain => chain.FindConfigs(TokenCategory.Regular)).OfType<TokenConfig>()
            .Where(config => config.IsCreatableByRecycler && config.Level >= min && config.Level <= max
                && (config.Type, config.Level) != (held?.Type, held?.Level)
                && config.Parent is { } parent && seen.IsTokenViewed(parent.Type, parent.Level));
    }

    private void RollToken(TokenRecycler recycler)
    {
        if (GetConfigs(recycler).ToArray() is not { Length: > 0 } candidates)
            return;
        // Without any weight the draw falls on the last entry, so the shuffle makes it an even one.
        candidates.Shuffle();
        var orders = Game.GetMechanics<TasksMechanics>()!;
        var index = candidates.Select(candidate => recycler.GetWeight(orders.IsTokenTypeInTask(candidate.Type))).WeightBasedRandomIndex();
        recycler.SetToken(candidates[Math.Clamp(index, 0, candidates.Length - 1)]);
        DataManager.SaveState();
    }

    private void OnHoverExit(TokenWrapper dragged, TokenWrapper? hovered)
    {
        if (TakerOf(dragged, hovered) is { } recycler && !_swallowing.Contains(recycler))
            recycler.PlayCloseDoorAnimation(playLoop: true);
    }

    private void OnDrop(WrapperCellGameSender sender, BaseGameEventParam? param)
    {
        var (holder, recycler) = (sender.Wrapper, (TokenRecycler)sender.Cell!.TokenWrapper!.Token);
        if (recycler.MaxLevelReached)
        {
            MergePopupLabelVFX.Show(Texts.Page.Merge.MaxCharges, recycler.Transform.Position - 30 * Vector3.UnitZ, LayerHelper.Page);
            holder.Return(true);
            return;
        }
        var busy = new HolderHold(recycler.Wrapper);
        Game.SelectedToken = null;
        Token.PlaySound(holder.TokenData.Level);
        // The charges and the loss of the token are one save. What flies in afterwards is only the token's picture.
        using (Game.Grid.ChangeTogether())
        {
            if (recycler.OnTokenRecycled(holder.TokenData.Level))
            {
                RollToken(recycler);
                ReleaseBubble();
            }
            Game.Grid.RemoveInSight(holder, SwallowTime);
        }
        Swallow(holder, recycler, busy).Forget();
    }

    private async Task Swallow(TokenWrapper holder, TokenRecycler recycler, HolderHold busy)
    {
        using var hold = busy;
        var (view, inUse) = (holder.Token.Transform, recycler.Alive);
        _swallowing.Add(recycler);
        holder.Transform.SetLocalPositionZ(-2.5f);
        await new Sequence()
            .Append(view.DOScaleXY(1.4f, SwallowTime / 2).With(Eases.InBack))
            .Append(view.DOScaleXY(0, SwallowTime / 2).With(Eases.InOutQuad))
            .Join(view.MoveTo(recycler.RecyclePoint.Position.AsVector2(), 0.1))
            .BindTo(view).Ended(Game.WhileOpen);
        _swallowing.Remove(recycler);
        if (inUse.IsCancellationRequested || _swallowing.Contains(recycler))
            return;
        recycler.PlayCloseDoorAnimation(playLoop: true);
    }

    /// <summary>Handles tokens that are dropped on a recycler, if the recycler takes their kind.</summary>
    private sealed class DropListener(Action<WrapperCellGameSender, BaseGameEventParam?> action) : BaseGameListener<WrapperCellGameSender>(action)
    {
        public override bool IsSuitable(WrapperCellGameSender sender) => TakerOf(sender.Wrapper, sender.Cell?.TokenWrapper) != null;
    }
}
