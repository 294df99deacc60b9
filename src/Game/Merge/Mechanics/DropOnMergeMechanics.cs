using Lumora.Data;

namespace Lumora.Merge;

/// <summary>Drops extra tokens beside the result of a merge, if its settings name some.</summary>
public sealed class DropOnMergeMechanics : BaseMergeMechanic
{
    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.MergedEventSender.Subscribe(new DropOnMergeListener(OnMerged));
    }

    private void OnMerged(WrapperWrapperGameSender sender, BaseGameEventParam? param)
    {
        var (merged, config) = (sender.Other, (TokenConfig)sender.Other.Token.TokenConfig!);
        if (TokensConfig.GetConfig(config.OnMergeDropType, config.OnMergeDropLevel) is not { } extra)
            return;
        DataFolder.WriteBehind();
        for (var i = 0; i < config.OnMergeDropAmount; i++)
        {
            if (Game.SpawnOrQueue(extra, merged.I, merged.J, merged.Token.Transform.Position) is not { } dropped)
                continue;
            Sounds.Merge.m_money_app.PlaySound();
            // A new level shows a label of its own in the same place.
            if (param is not NewTokenGameEventParam)
                GameController.ShowRarity(RarityFloatingMessage.RarityType.Extra, Game.Grid.CellOf(dropped).Transform.Position);
        }
    }

    // The feature is checked at each merge, because the board is created before the features are known.
    private sealed class DropOnMergeListener(Action<WrapperWrapperGameSender, BaseGameEventParam?> action) : BaseGameListener<WrapperWrapperGameSender>(action)
    {
        public override bool IsSuitable(WrapperWrapperGameSender sender) =>
            sender.Other is { HasToken: true, Token.TokenConfig: TokenConfig { Category: TokenCategory.Regular, OnMergeDropAmount: > 0 } }
            && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.BucksDrop);
    }
}
