namespace Lumora.Merge;

// What a tap on the recycler does. It asks to be fed, or offers the token that it has drawn.
public sealed partial class TokenRecyclerMechanics
{
    private const double BubbleTime = 2, ThrowTime = 0.2;

    private CallToActionPopupBubble? _callToActionBubble;
    private TokenRecyclerTooltip? _tooltip;

    // The recycler that the bubble or the tooltip belongs to. The selection may be gone by the time a video has paid.
    private TokenRecycler? _tapped;

    private void OnClick(WrapperGameSender sender, BaseGameEventParam? param)
    {
        if (sender.Wrapper.Token is not TokenRecycler recycler)
            return;
        // The recycler has climbed a level at a time when the player knew no token that it could give.
        if (recycler is { HasClimbed: true, CanSpawnToken: false })
            RollToken(recycler);
        if (recycler.CanSpawnToken)
            ShowTooltip(recycler);
        else
            ShowBubble(recycler);
    }

    private void UseCalled(BaseToken token)
    {
        if (token is TokenRecycler { CanSpawnToken: true, Wrapper.IsDisabled: false } recycler)
            ShowTooltip(recycler);
    }

    private void OnTokenReleased(BaseToken token)
    {
        if (token != _tapped)
            return;
        ReleaseBubble();
        DropTooltip();
    }

    private void ShowBubble(TokenRecycler recycler)
    {
        ReleaseBubble();
        _tapped = recycler;
        var bubble = _callToActionBubble = CallToActionPopupBubble.Over(recycler, -14);
        bubble.InitWithCustomSprite(recycler.CallToActionSprite, 1.2f);
        bubble.Transform.SetLocalPositionX(-0.25f);
        new Sequence().Append(bubble.Show()).Interval(BubbleTime).Append(bubble.Hide()).OnCompleted(ReleaseBubble).BindTo(bubble);
    }

    private void ReleaseBubble()
    {
        var bubble = _callToActionBubble;
        _callToActionBubble = null;
        MergePool.Release(bubble);
    }

    private void ShowTooltip(TokenRecycler recycler)
    {
        if (_tooltip != null)
            return;
        ReleaseBubble();
        _tapped = recycler;
        _tooltip = UIPool.Get<TokenRecyclerTooltip>("TokenRecyclerTooltip")!;
        _tooltip.GetButtonClicked += () => SpawnRolledToken(recycler).Forget();
        _tooltip.RerollCalled += () => TooltipOnRerollCalled(recycler);
        _tooltip.Closed += () => _tooltip = null;
        _tooltip.CanReroll = GetConfigs(recycler).Any();
        _tooltip.Show(recycler.Wrapper.Transform, recycler.RolledToken!, recycler.GetRerollPrice());
    }

    private void CloseTooltip(View _)
    {
        if (_tooltip != null)
            _tooltip.Close().Forget();
    }

    private void DropTooltip()
    {
        var tooltip = _tooltip;
        _tooltip = null;
        if (tooltip != null)
            UIPool.Release(tooltip);
    }

    private void TooltipOnRerollCalled(TokenRecycler recycler)
    {
        RollToken(recycler);
        _tooltip!.CanReroll = GetConfigs(recycler).Any();
        _tooltip.UpdateTokenIcon(recycler.RolledToken!);
    }

    // If the page closes before the throw, nothing has changed and the recycler keeps its token.
    private async Task SpawnRolledToken(TokenRecycler recycler)
    {
        if (recycler.RolledToken is not { } rolled || TokensConfig.GetConfig(rolled.Type, rolled.Level) is not { } config)
            return;
        using (new HolderHold(recycler.Wrapper))
        {
            recycler.PlaySpawnAnimation();
            await Wait.Seconds(ThrowTime, recycler.Alive);
        }

        using var change = Game.Grid.ChangeTogether();
        Game.SpawnOrQueue(config, recycler.I, recycler.J, recycler.Transform.Position, fromParent: true);
        recycler.OnTokenSpawned();
        DataManager.SaveState();
        Game.SelectedToken = null;
        HapticType.MediumImpact.Vibrate();
    }
}
