using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// The basketball event on the main board. From the start popup until the event's end there is a hoop on the board. Taps that cost energy
/// sometimes produce a ball, and a ball that is dropped on the hoop scores.
/// </summary>
public sealed class SpawnThrowMechanics : BaseMergeMechanic
{
    private static bool IsPlayed => SpawnThrowEventManager.IsUnlocked && SpawnThrowEventManager.IsRunning && SpawnThrowEventDataManager.IsStartPopupShown;

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.RegisterTokenFactory<BasketTokenModifier, TokenBasket>("TokenBasket");
        Game.DropEventSender.Subscribe(new DropListener(OnDrop));
        // After a launch the event may only go on when the board is open already, so OnPageOpenStart alone is not enough.
        SpawnThrowEventManager.EventStarted += KeepHoop;
        SpawnThrowEventManager.StartPopupShown += KeepHoop;
        SpawnThrowEventManager.EventFinished += RemoveHoops;
        SpawnThrowEventManager.EventIdChanged += (_, _) => RemoveHoops();
    }

    public override void Subscribe()
    {
        Game.GetMechanics<ParentMechanics>()?.EnergySpent += OnEnergySpent;
        Game.GetMechanics<EaterMechanics>()?.EnergySpent += OnEnergySpent;
    }

    public override void Unsubscribe()
    {
        Game.GetMechanics<ParentMechanics>()?.EnergySpent -= OnEnergySpent;
        Game.GetMechanics<EaterMechanics>()?.EnergySpent -= OnEnergySpent;
    }

    public override void OnPageOpenStart()
    {
        if (IsPlayed)
            KeepHoop();
        else if (SpawnThrowEventManager.IsUnlocked)
            RemoveHoops();
    }

    /// <summary>Puts a hoop on the board if the event is being played and none is there.</summary>
    private void KeepHoop()
    {
        if (IsPlayed && SpawnThrowEventManager.CurrentConfig!.TokenToSpawn is var hoop && !GameContainer.Has(hoop.TokenType)
            && TokensConfig.GetConfig(hoop.TokenType, hoop.Level) is { } config)
            GameContainer.AddToken(config);
    }

    private void RemoveHoops()
    {
        foreach (var type in SpawnThrowEventConfig.Configs.Values.Select(static config => config.TokenToSpawn.TokenType).Distinct())
            if (GameContainer.Has(type))
                GameContainer.RemoveWherever(type);
    }

    private void OnEnergySpent(Token token)
    {
        if (!IsPlayed || SpawnThrowEventManager.CurrentConfig is not { TokenToCollect: var ball } config || Chance.Value > config.DropChance
            || TokensConfig.GetConfig(ball.TokenType, ball.Level) is not { } ballConfig
            || Game.SpawnOrQueue(ballConfig, token.I, token.J, token.Transform.Position) is null)
            return;
        Sounds.Merge.m_obj_add.PlaySound();
        HapticType.MediumImpact.Vibrate();
    }

    private void OnDrop(WrapperCellGameSender sender, BaseGameEventParam? param)
    {
        var (ball, hoop) = (sender.Wrapper, (TokenBasket)sender.Cell!.TokenWrapper!.Token);
        if (ball.TokenData.Modifier is IBubbleTokenModifier)
        {
            ball.Return(wrongMerge: true);
            return;
        }
        DataFolder.WriteTogether();
        Token.PlaySound(ball.TokenData.Level);
        hoop.OnBallMerged();
        if (SpawnThrowEventManager.CurrentConfig is { } config)
            FloatingMessage.Show<FloatingMessageElement>($"+{config.BallPoints}", hoop.Transform.Position + new Vector3(0, 0.6f, -6), LayerHelper.Page, newInstance: true, moveY: 1.4f, duration: 0.7f, fade: true);
        Game.Grid.Remove(ball);
        Game.SelectedToken = null;
        SpawnThrowEventManager.OnBallCollected();
    }

    private sealed class DropListener(Action<WrapperCellGameSender, BaseGameEventParam?> action) : BaseGameListener<WrapperCellGameSender>(action)
    {
        public override bool IsSuitable(WrapperCellGameSender sender) => sender.Cell?.TokenWrapper is { Token: TokenBasket hoop } target && target != sender.Wrapper
            && hoop.BasketTokenConfig?.IsEatable(sender.Wrapper.TokenData.Type, sender.Wrapper.TokenData.Level) == true;
    }
}
