namespace Lumora.Merge;

/// <summary>
/// The effect of the boosters on a generator during one tap. It is read once, so it holds even if a booster runs out during the tap.
/// </summary>
public sealed class GeneratorClickModifier
{
    private readonly Token _token;
    private readonly List<AppliedBoosterData> _boostersToConsume;

    public GeneratorClickModifier(Token token)
    {
        _token = token;
        _boostersToConsume = token.TokenData.AppliedBoosters.FindAll(static b => b.Type is TokenType.Battery or TokenType.CreditCard);
        IsFreeEnergy = IsFreeCharges = _boostersToConsume.Exists(static b => b.Type == TokenType.Battery);
        SpawnedLevelModifier = _boostersToConsume.FindLast(static b => b.Type == TokenType.CreditCard)?.Level ?? 0;
    }

    public bool IsFreeEnergy { get; }
    public bool IsFreeCharges { get; }
    /// <summary>The number of levels by which the product is raised.</summary>
    public int SpawnedLevelModifier { get; }

    /// <summary>Returns the product raised by <see cref="SpawnedLevelModifier"/>, as far as its chain goes.</summary>
    public BaseTokenConfig Raise(BaseTokenConfig drawn) =>
        TokensConfig.GetConfig(drawn.Type, Math.Clamp(drawn.Level + SpawnedLevelModifier, 1, TokensConfig.GetMaxLevel(drawn.Type))) ?? drawn;

    /// <summary>Uses up one charge of each booster on the generator. Called once for each product.</summary>
    public void Consume()
    {
        var isAnyUsedUp = false;
        foreach (var booster in _boostersToConsume)
            if (--booster.ChargesLeft <= 0)
                isAnyUsedUp |= _token.TokenData.AppliedBoosters.Remove(booster);
        _token.UpdateBoosters();
        if (!isAnyUsedUp || _token is not ITokenBoostable boostable)
            return;
        boostable.UpdateBoostersVFX();
        boostable.UpdateIndicator(true).Forget();
    }
}
