namespace Lumora.Merge;

// How taps clear waste and ice away, level by level.
public sealed partial class ObstacleMechanics
{
    /// <summary>
    /// Raised when a tap on waste or ice has cost energy, on any board. The token may have left the board already, but its record is still valid.
    /// </summary>
    public static event Action<Token>? EnergySpent;

    private void OnDustBubbleReloadedToWaste(TokenBubble bubble)
    {
        var holder = bubble.Wrapper;
        if (bubble.Modifier is not DustBubbleTokenModifier)
            return;
        Grid.ReleaseTokenModifier<DustBubbleTokenModifier>(bubble);
        if (holder.Token is not TokenObstacleWaste waste)
            return;
        if (DataManager.GetTokens().Count(token => token.Type == waste.Type && token.Modifier is ObstacleWasteTokenModifier) <= waste.Config.MaxAmountOnField)
            waste.PlayBubblePop();
        else
            Grid.Remove(holder);
    }

    private void OnObstacleWasteClick(WrapperGameSender sender, BaseGameEventParam? param)
    {
        if (sender.Wrapper.Token is TokenObstacleWaste waste)
            Chip(waste, ref waste.Modifier.EnergySpentCount, waste.Config.EnergyToCLean, () => Lower(waste));
    }

    private void OnIceCubeClick(WrapperGameSender sender, BaseGameEventParam? param)
    {
        if (sender.Wrapper.Token is TokenIceCube ice)
            Chip(ice, ref ice.Modifier.EnergySpentCount, ice.Config?.EnergyToCLean ?? 1, () => Melt(ice));
    }

    private void Chip(Token token, ref int taps, int tapsForLevel, Action step)
    {
        if (!DataManager.EnergyController.HasEnergy)
        {
            Game.AskForEnergy();
            return;
        }
        DataFolder.WriteBehind();
        var cell = Grid.CellOf(token.Wrapper);
        // The message stands in front of the masks. Otherwise that of the top row would rise behind them.
        FloatingMessage.Show<EnergyFloatingMessageElement>("-1<q=Energy>", token.Transform.Position with { Z = -15 }, LayerHelper.Page, newInstance: true, moveY: 1, duration: 0.5f, fade: true);
        if (++taps >= tapsForLevel)
        {
            taps = 0;
            step();
            Game.SelectedToken = null;
        }
        DataManager.EnergyController.SpendEnergy();
        OnEnergySpent(cell);
        EnergySpent.Raise(token);
    }

    private void Lower(TokenObstacleWaste waste)
    {
        var (data, position, rewards) = (waste.TokenData, waste.Wrapper.Position, waste.Config.DestructionRewards);
        if (data.Level > 1)
        {
            data.Level--;
            Grid.Replace(waste.Wrapper, data, position);
            return;
        }
        Grid.PlayEffect("CloudsDisappearVfx", position - new Vector3(0, 0, 10));
        Grid.Remove(waste.Wrapper);
        TrySpawnReward(data.I, data.J, rewards);
    }

    private void Melt(TokenIceCube ice)
    {
        var (i, j, config) = (ice.I, ice.J, ice.Config);
        if (config is { Level: > 1 })
        {
            ice.ReduceLevel();
            return;
        }
        Grid.ReleaseTokenModifier<IceCubeTokenModifier>(ice);
        if (config is not null)
            TrySpawnReward(i, j, config.DestructionRewards);
    }
}
