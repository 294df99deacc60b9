using Lumora.Data;
using static Lumora.Merge.TaskGenerationSystem;
using static Lumora.Merge.TaskGenerationSystemConfig;

namespace Lumora.Merge;

public sealed partial class TaskCreationHelper
{
    /// <summary>Amounts of bucks and event experience are rounded up to multiples of this number.</summary>
    private const int RoundingStep = 5;

    private static (RewardConfig? Main, RewardConfig? Extra) CreateRewards(string reward, List<TargetCreationResult> results)
    {
        Trace?.Add("Creating reward...\n");
        return Names(reward, out Currency currency) ? (CreateReward(results, currency), null) : CreateCustomRewards(reward);
    }

    // Single precision and truncation are part of the balance. With doubles some amounts would differ.
    private static RewardConfig CreateReward(List<TargetCreationResult> results, Currency currency)
    {
        var formula = GetCurrencyCalculationsConfig(currency)!;
        var energy = results.Sum(result =>
            GetTokenConfig(result.Target.TokenType) is { } chain ? (int)((formula.UseTokenMultiplier ? chain.RewardMultiplier : 1) * result.UsedEnergy) : 0);
        var levelFactor = formula.UseLevelMultiplier ? GetPlayerLevelConfig(PlayerDataManager.Level)?.RewardMultiplier ?? 1 : 1;
        Trace?.Add(FormattableString.Invariant(
            $"FinalMultiplier: {formula.FinalMultiplier} BaseParam: {formula.BaseParam} EnergyLimit (sum): {energy} LevelMultiplier: {levelFactor}\n"));

        var exact = levelFactor * (MathF.Pow(formula.BaseParam, (float)Math.Log2(energy)) * formula.FinalMultiplier);
        var amount = float.IsFinite(exact) ? (int)exact : int.MinValue;
        amount = amount < formula.MinLimit ? formula.MinLimit : Math.Min(amount, formula.MaxLimit);
        // The rounding comes after the limits, so the amount may pass the upper one.
        if (currency is Currency.Bucks or Currency.EventExp && amount % RoundingStep != 0)
            amount += RoundingStep - amount % RoundingStep;

        Trace?.Add($"Created reward: {currency} ({amount})\n\n");
        return new() { Currency = new() { Currency = currency, Amount = amount } };
    }

    private static (RewardConfig? Main, RewardConfig? Extra) CreateCustomRewards(string rewardId)
    {
        if (GetCustomRewardConfig(rewardId) is not { } custom)
            return (null, null);
        Trace?.Add("Created manual reward: ");
        var rewards = (DrawReward(custom.MainRewardConfig), DrawReward(custom.ExtraRewardConfig));
        Trace?.Add("\n\n");
        return rewards;
    }

    // The result is a copy, because the reward of an order can be raised and the settings must not change with it.
    private static RewardConfig? DrawReward(RewardTypeConfig? choice)
    {
        if (choice is { CustomTokenRewards.Length: > 0 })
        {
            if (choice.CustomTokenRewards.Draw(static entry => entry.Weight)?.TokenReward is not { } tokens)
                return null;
            Trace?.Add($"{tokens.TokenConfig.TokenType}-{tokens.TokenConfig.TokenLevel} ({tokens.Amount}) ");
            return new() { Token = new() { TokenConfig = tokens.TokenConfig with { }, Amount = tokens.Amount } };
        }
        if (choice is not { CustomCurrencyRewards.Length: > 0 } || choice.CustomCurrencyRewards.Draw(static entry => entry.Weight)?.CurrencyReward is not { } money)
            return null;
        Trace?.Add($"{money.Currency} ({money.Amount}) ");
        return new() { Currency = new() { Currency = money.Currency, Amount = money.Amount } };
    }
}
