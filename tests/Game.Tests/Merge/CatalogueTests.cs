/*
 * Checks how catalogue records are looked up and what each kind of record makes, sells, draws or
 * offers. AddChain puts a chain made for the test ahead of the shipped one of the same type, so
 * the test knows all its levels and numbers. Record then fetches a level as its concrete kind, and
 * Share measures random draws as a fraction. Where draws depend on orders, Want adds them to the
 * main container, and Lay and Store set the tokens that the player owns.
 */
using Lumora.Data;
using Lumora.Merge;
using Newtonsoft.Json;
using static Lumora.Merge.TokenType;

namespace Lumora.Tests;

public class CatalogueTests : BoardDataTest
{
    /// <summary>
    /// It names no level: AddChain then numbers records by their place, so three of these in a row
    /// are levels 1 to 3.
    /// </summary>
    private const string Plain = """{ "$type": "TokenConfig", "_category": "Regular" }""";

    [Test]
    public void RecordsAreFoundInAnyOrderAndTheFirstOfTwoChainsWins()
    {
        // Asking before AddChain makes sure that an answer already given for the shipped chain
        // does not outlive the change.
        Assert.That(TokensConfig.GetMaxLevel(Pie), Is.EqualTo(8));
        AddChain(Pie, """{ "$type": "LootBoxConfig", "_category": "LootBox", "_level": 3 }""", """{ "$type": "TokenConfig", "_category": "Regular", "_level": 1 }""",
            """{ "$type": "TokenConfig", "_category": "Regular", "_level": 2, "_storePrice": 9 }""");

        // Level 3 is a loot box, so the highest level is 3 in the whole chain but 2 among the
        // regular records.
        Assert.That((TokenHelper.GetPrice(Pie, 2), TokensConfig.GetMaxLevel(Pie), TokensConfig.GetMaxLevel(Pie, TokenCategory.Regular)), Is.EqualTo((9, 3, 2)));
        Assert.That((TokensConfig.HasUpgrade(Pie, 2), TokensConfig.HasUpgrade(Pie, 3), TokensConfig.HasUpgrade(Sushi, 0)), Is.EqualTo((true, false, false)));
        // The new chain hides the shipped one completely: level 4 is gone although the shipped
        // chain has 8. A missing level or chain gives null and does not throw.
        Assert.That(new object?[] { TokensConfig.GetConfig(Pie, 4), TokensConfig.GetConfig(Sushi, 1), TokensConfig.GetParents(Sushi), TokensConfig.GetConsumableValue(Pie, 1) }, Is.All.Null);
    }

    /// <summary>
    /// Each case names the token type, the kind of its record, extra fields, the expected state and
    /// a piece of that state's JSON. Charges start full, as with 12 of 12. A loot box starts in
    /// State 2 when its opening takes no time and in State 0 otherwise. The three obstacles share
    /// one kind of record, so there the token type picks the state.
    /// </summary>
    [TestCase(Pie, "TokenConfig", "", null, "")]
    [TestCase(Toaster, "ParentConfig", "'_maxCharges': 12", typeof(ParentTokenModifier), "\"ChargesLeft\":12")]
    [TestCase(Toaster, "AutoParentConfig", "'_storage': 8", typeof(AutoParentTokenModifier), "\"ChargesLeft\":8")]
    [TestCase(CoffeeBag, "DisposableParentConfig", "'_charges': 6", typeof(DisposableParentTokenModifier), "\"ChargesLeft\":6")]
    [TestCase(EspressoMachine, "EaterConfig", "", typeof(EaterTokenModifier), "\"Charges\":0")]
    [TestCase(LootBox, "LootBoxConfig", "'_openTime': 0", typeof(LootBoxTokenModifier), "\"State\":2")]
    [TestCase(LootBox, "LootBoxConfig", "'_openTime': 30", typeof(LootBoxTokenModifier), "\"State\":0")]
    [TestCase(SuperEnergyBox, "PowerupBoxConfig", "'_charges': 4", typeof(PowerupBoxTokenModifier), "\"ChargesLeft\":4")]
    [TestCase(PickAParentBox, "PickTokenBoxConfig", "'_property': 3", typeof(PickTokenBoxModifier), "\"Property\":3")]
    [TestCase(Battery, "BoosterTokenConfig", "", typeof(BoosterTokenModifier), "")]
    [TestCase(Rakes, "CleanerConfig", "", typeof(CleanerTokenModifier), "")]
    [TestCase(Gems, "ConsumableTokenConfig", "", typeof(ConsumableTokenModifier), "")]
    [TestCase(CheckmarkFirework, "FireworkConfig", "", typeof(FireworkTokenModifier), "")]
    [TestCase(CrazyCan, "ObstacleConfig", "", typeof(CrazyCanTokenModifier), "")]
    [TestCase(CrazyFreezer, "ObstacleConfig", "", typeof(CrazyFreezerTokenModifier), "")]
    [TestCase(CrazyVacuum, "ObstacleConfig", "", typeof(CrazyVacuumTokenModifier), "")]
    [TestCase(Trash, "ObstacleWasteConfig", "", typeof(ObstacleWasteTokenModifier), "")]
    [TestCase(MagicWandPieces, "PiecesTokenConfig", "", typeof(PiecesTokenModifier), "")]
    [TestCase(TokenType.Recycler, "RecyclerTokenConfig", "", typeof(RecyclerTokenModifier), "")]
    [TestCase(Basket, "BasketTokenConfig", "", typeof(BasketTokenModifier), "")]
    public void EveryKindStartsWithItsState(TokenType type, string kind, string fields, Type? state, string values)
    {
        AddChain(type, $"{{ '$type': '{kind}', {fields} }}");
        var token = Token(type, 1);
        Assert.That(token.Modifier?.GetType(), Is.EqualTo(state));
        Assert.That(JsonConvert.SerializeObject(token.Modifier), Does.Contain(values));
    }

    /// <summary>
    /// The player has 4 Bucks and 9 Gems, and the record sells for Gems. A plain token or a cleaner
    /// is still paid back in Bucks, so 5 is refused and 4 leaves none. A firework takes its own
    /// currency, 9 - 5 = 4, and a booster takes nothing. A refusal must leave both amounts
    /// untouched.
    /// </summary>
    [TestCase("TokenConfig", 5, false, 4, 9)]
    [TestCase("TokenConfig", 4, true, 0, 9)]
    [TestCase("TokenConfig", 0, true, 4, 9)]
    [TestCase("FireworkConfig", 5, true, 4, 4)]
    [TestCase("BoosterTokenConfig", 5, true, 4, 9)]
    [TestCase("CleanerConfig", 5, false, 4, 9)]
    public void ASaleIsTakenBackOnlyInFull(string kind, int price, bool accepted, int bucks, int gems)
    {
        AddChain(Sushi, $"{{ '$type': '{kind}', '_sellingPrice': {price}, '_sellingCurrencyType': 'Gems' }}");
        PlayerDataManager.Set(4, Currency.Bucks, CurrencyBarUpdateType.None);
        PlayerDataManager.Set(9, Currency.Gems, CurrencyBarUpdateType.None);
        Assert.That((TokensConfig.GetConfig(Sushi, 1)!.TryApplyUndo(), PlayerDataManager.Bucks, PlayerDataManager.Gems), Is.EqualTo((accepted, bucks, gems)));
    }

    [Test]
    public void GeneratorsDrawByWeightAndNothingFromAListWithoutAny()
    {
        // Weights are relative to their sum: 3 / (0 + 3 + 1) = 0.75 for level 2, and a weight of 0
        // is not drawn.
        AddChain(Toaster,
            "{ '$type': 'ParentConfig', '_childItems': [{ '_item': ['Pie', 1], '_weight': 0 }, { '_item': ['Pie', 2], '_weight': 3 }, { '_item': ['Pie', 3], '_weight': 1 }] }",
            "{ '$type': 'AutoParentConfig', '_childItems': [{ '_item': ['Pie', 1], '_weight': 0 }] }");
        var (weighted, empty) = (Record<GeneratorConfig>(Toaster), Record<GeneratorConfig>(Toaster, 2));

        Assert.That(Share(() => weighted.GetRandom()!.Level == 1), Is.Zero);
        Assert.That(Share(() => weighted.GetRandom()!.Level == 2), Is.EqualTo(0.75).Within(0.03));
        Assert.That(Share(() => empty.GetRandom() is null), Is.EqualTo(1));
        // All 4000 draws from the empty list give null, but the error is reported just once.
        Assert.That(Run.Errors.Count(), Is.EqualTo(1));
    }

    /// <summary>
    /// Without a fitting order the plain weights hold, 10 against 10. With one, the modified
    /// weights do, 90 against 10. A coffee machine fits an order for pies at level 5 but not at
    /// level 4, so the level of a generator matters and not just its chain.
    /// </summary>
    [TestCase(Pie, 1, null, 0.5)]
    [TestCase(Pie, 1, Pie, 0.9)]
    [TestCase(CoffeeMachine, 5, Pie, 0.9)]
    [TestCase(CoffeeMachine, 4, Pie, 0.5)]
    public void ANestedListLeansTowardsTheOrders(TokenType entry, int level, TokenType? wanted, double share)
    {
        AddChain(LootBox, $$"""
            { '$type': 'LootBoxConfig', '_childItems': [{ '$type': 'ChildListItem', '_childItems': [
              { '_item': ['{{entry}}', {{level}}], '_weight': 10, '_modifiedWeight': 90 }, { '_item': ['Birds', 1], '_weight': 10, '_modifiedWeight': 10 }] }] }
            """);
        Lay();
        if (wanted is { } type)
            Want(type);
        Assert.That(Share(() => Record<LootBoxConfig>(LootBox).GetRandom()!.Type == entry), Is.EqualTo(share).Within(0.03));
    }

    [Test]
    public void ALootBoxHoldsItsFixedListOrDrawsItsChargesAlsoInAFirstLayout()
    {
        AddChain(LootBox, """
            { '$type': 'LootBoxConfig', '_charges': 3, '_childItems': [
              { '$type': 'ChildListItem', '_childItems': [{ '_item': ['Pie', 1], '_state': 'Frozen' }, { '_item': ['Pie', 2] }] }, { '$type': 'ChildItem', '_item': ['Pie', 3], '_weight': 0 }] }
            """);
        TokensConfig.Instance.FromJson("{ '_customLootBoxes': [{ '_id': 'First', '_customDrop': [['Birds', 2], ['Shoes', 1]] }], '_initialLevel': { '_tokens': [{ '_items': [['LootBox', 1]] }] } }");
        var box = Record<LootBoxConfig>(LootBox);

        Assert.That(((LootBoxTokenModifier)box.GetModifier("First")).TokensToSpawn.Select(static t => $"{t}"), Is.EqualTo(["Birds:2", "Shoes:1"]));
        // The box in the first layout is filled as well, with one token for each of its 3 charges.
        // Level 3 has weight 0, which leaves levels 1 and 2.
        Assert.That(((LootBoxTokenModifier)Board.GetTokens()[0].Modifier!).TokensToSpawn.Select(static t => t.Level).ToArray(), Has.Length.EqualTo(3).And.All.InRange(1, 2));
        // ChildItems also counts the entries inside nested lists, 2 + 1 = 3. A token that the box
        // does not list has the default state.
        Assert.That((box.ChildItems.Length, box.GetTokenState(new(Pie, 1)), box.GetTokenState(new(Birds, 1))), Is.EqualTo((3, InitialTokenState.Frozen, InitialTokenState.Default)));
    }

    [Test]
    public void PickBoxesOfferThreeChainsFromTheBestSourcesThatHaveEnough()
    {
        // The fourth level is a loot box, so the highest regular sushi is level 3, and an offer
        // for level 5 is lowered to that.
        AddChain(Sushi, Plain, Plain, Plain, "{ '$type': 'LootBoxConfig', '_category': 'LootBox' }");
        AddChain(PickATokenSilverBox,
            "{ '$type': 'PickTokenBoxConfig', '_property': 2, '_pickingItems': { '$type': 'TokenPickingItems', '_edgeCaseTokens': ['Pie'] } }",
            "{ '$type': 'PickTokenBoxConfig', '_pickingItems': { '$type': 'ParentPickingItems', '_edgeCaseTokens': ['Typewriter'] } }");
        GlobalRestrictionsConfig.Instance.FromJson("{ '_restrictions': ['Pie'] }");
        Lay(Token(CoffeeMachine, 5), Token(Purse, 2, new BoxedTokenModifier()));
        Store(Token(ShoppingBag, 1));
        Want(Sushi);

        // Sushi comes from the order and coffee from the machine on the board. Pie fills the third
        // place as the record's edge case, although the restrictions name it.
        Assert.That(Offer(1, 5), Is.EquivalentTo(["Sushi:3", "CoffeeToGo:5", "Pie:5"]));
        // Generators come from the board and from storage, while the boxed purse does not count.
        // The edge case fills up to three, and level 9 is lowered to 5.
        Assert.That(Offer(2, 9), Is.EquivalentTo(["CoffeeMachine:5", "ShoppingBag:5", "Typewriter:5"]));
        Want(Birds, Shoes, Pie);
        // The orders now name enough chains by themselves: sushi from before, birds and shoes. The
        // restricted pie is passed over, and level 0 is raised to 1.
        Assert.That(Offer(1, 0), Is.EquivalentTo(["Sushi:1", "Birds:1", "Shoes:1"]));
        // Text that is not a number falls back to the record's own property, 2.
        Assert.That(((string[])["7", "none"]).Select(static data => ((PickTokenBoxModifier)Record<PickTokenBoxConfig>(PickATokenSilverBox).GetModifier(data)).Property), Is.EqualTo([7, 2]));

        static IEnumerable<string> Offer(int box, int level) => Record<PickTokenBoxConfig>(PickATokenSilverBox, box).GetPickingItems(level).Select(static t => $"{t}");
    }

    [Test]
    public void TheTablesOfRecyclersAndObstaclesAnswerAtTheirEdges()
    {
        AddChain(TokenType.Recycler, "{ '$type': 'RecyclerTokenConfig', '_levelParams': [[0, 10, 1, 1, 2], [1, 20, 2, 3, 4], [2, 40, 3, 5, 6]] }");
        AddChain(Trash, "{ '$type': 'ObstacleWasteConfig', '_destructionRewards': { '_destructionRewards': [{ '_item': ['Pie', 1], '_weight': 40 }] } }");
        var recycler = Record<RecyclerTokenConfig>(TokenType.Recycler);

        // The last two numbers of a row are the range of levels. Level 1 uses the first row and
        // level 3 the last; level 0 is treated as 1.
        Assert.That(Enumerable.Range(0, 4).Select(recycler.GetTokenRollLevels), Is.EqualTo([(1, 2), (1, 2), (3, 4), (5, 6)]));
        // A reroll beyond the table costs what the last row says, 3, while the highest level has a
        // capacity of 0.
        Assert.That((recycler.MaxLevel, recycler.GetRerollPrice(5), recycler.GetCapacity(3)), Is.EqualTo((3, 3, 0)));
        Assert.That(new[] { Token(Pie, 1), Token(Pie, 1, new BubbleTokenModifier()), Token(Purse, 1) }.Select(recycler.IsRecyclable), Is.EqualTo([true, false, false]));
        // Unlike the weights of generators, this weight is a chance out of 100: a single entry of
        // 40 gives nothing in 60 of 100 draws.
        Assert.That(Share(static () => Record<ObstacleWasteConfig>(Trash).DestructionRewards.GetRandom() is not null), Is.EqualTo(0.4).Within(0.03));
    }

    [Test]
    public void TheHelperKnowsWhatKindAChainIs()
    {
        AddChain(Rakes, "{ '$type': 'CleanerConfig', '_category': 'Cleaner', '_targetTokens': ['Trash'] }");
        AddChain(MagicWandPieces, "{ '$type': 'PiecesTokenConfig' }", "{ '$type': 'PiecesTokenConfig', '_nextTokenType': 'MagicWand' }");
        AddChain(EnergyBox, "{ '$type': 'LootBoxConfig' }");

        // Asked with a type, IsParent answers for the chain; asked with a level, for that level
        // alone. Purses therefore generate as a chain, and at level 4, but not at level 3.
        Assert.That((TokenHelper.IsParent(Purse), TokenHelper.IsParent((Purse, 3)), TokenHelper.IsParent((Purse, 4)), TokenHelper.IsParent(EnergyBox)), Is.EqualTo((true, false, true, false)));
        Assert.That((TokenHelper.GetCleaner(Trash)?.Type, TokenHelper.GetCleaner(Pie)?.Type), Is.EqualTo((Rakes, (TokenType?)null)));
        // The result stands on the second record, so the search must go through the chain. Chains
        // without one answer Empty, not null.
        Assert.That((TokenHelper.GetPiecesResult(MagicWandPieces), TokenHelper.GetPiecesResult(Pie)), Is.EqualTo((MagicWand, Empty)));
        Assert.That(new[] { EnergyBox, EventEnergy, Pie }.Select(TokenHelper.GetTextColors), Is.EqualTo([TokenHelper.StarsColor, TokenHelper.EnergyColor, TokenHelper.RegularColor]));
    }

    [Test]
    public void NamesAndPicturesFollowReplacementsAndFallBack() => Run.Play(async () =>
    {
        AddChain(Sushi, Plain);
        // Read before the replacement is set, so that it can serve as the expected name of the
        // replaced pie.
        var clutch = TokenHelper.Name((Purse, 3));
        GameConfig.Instance.FromJson("{ '_tokenReplacementConfig': { '_replacementPairs': [{ '_from': ['Pie', 1], '_to': ['Purse_Old', 3] }, { '_from': ['Pie', 2], '_to': ['Pie', 5] }] } }");
        GameConfig.Init();

        Assert.That(TokenHelper.Name((Pie, 1)), Is.EqualTo(clutch).And.Not.Empty);
        Assert.That((TokenHelper.Name((Sushi, 1)), TokenHelper.CategoryName(Sushi), TokenHelper.CategoryName(Salad)), Is.EqualTo(("", "Trial", "")));
        Assert.That(await TokenHelper.LoadIcon(Pie, 2, Game.Running), Is.Not.Null.And.SameAs(Resources.Load<Sprite>("Tokens/Pie_5")));
        // There is no picture for the replacement Purse_Old, so the default one is loaded, though
        // its name was found.
        Assert.That(await TokenHelper.LoadIcon(Pie, 1, Game.Running), Is.Not.Null.And.SameAs(Resources.Load<Sprite>("Tokens/Unavailable_1")));
        Assert.That(await TokenHelper.GetAnimationTemplate(Sushi, "AnimatedTokens/Sushi_Animation", Game.Running), Is.Null);
        // The missing animation's path contains "Tokens/" too, so this also shows that its absence
        // causes no such warning.
        Assert.That(Logged(LogLevel.Warning).Where(static line => line.Contains("Tokens/")), Is.EqualTo(["Wasn't able to find sprite for token Tokens/Purse_Old_3, loading default one."]));
    });

    /// <summary>
    /// The cast throws when the record is of another kind, which ends a test with a clear cause.
    /// </summary>
    private static T Record<T>(TokenType type, int level = 1) where T : BaseTokenConfig => (T)TokensConfig.GetConfig(type, level)!;
    /// <summary>
    /// With 4000 draws a share near 0.5 varies by about 0.008, so the tolerance of 0.03 used by the
    /// tests is nearly four times that. Fewer draws would make them fail now and then.
    /// </summary>
    private static double Share(Func<bool> draw) => Enumerable.Range(0, 4000).Count(_ => draw()) / 4000.0;

    /// <summary>
    /// Adds a slot to those already there, so the orders of earlier calls in the same test still
    /// count.
    /// </summary>
    private static void Want(params TokenType[] types) =>
        Main.TaskGenerationSystem.DataManager.GetSlots().Add(new() { TaskData = new() { Targets = [.. types.Select(static type => new TaskGenerationSystemDataManager.TaskTargetData { TokenType = type, Level = 2 })] } });

    [Test]
    public void FoodAndBubblesAreFoundByTypeAndLevel()
    {
        AddChain(EspressoMachine, """{ "$type": "EaterConfig", "_eaterParams": [{ "_item": ["Pie", 2], "_chargesAmount": 3 }] }""");
        AddChain(Basket, """{ "$type": "BasketTokenConfig", "_basketParams": [{ "_item": ["Pie", 2] }] }""");
        TokensConfig.Instance.FromJson("""{ "_bubbleConfig": { "_bubbleLevels": [{ "_token": ["Pie", 2], "_unlockPrice": 5 }] } }""");
        var (eater, basket) = ((EaterConfig)TokensConfig.GetConfig(EspressoMachine, 1)!, (BasketTokenConfig)TokensConfig.GetConfig(Basket, 1)!);
        (bool, int, bool, int?) Ask(TokenType type, int level) =>
            (eater.IsEatable(type, level), eater.GetAmount(type, level), basket.IsEatable(type, level), TokensConfig.BubbleConfig.GetConfig(type, level)?.UnlockPrice);
        Assert.That(Ask(Pie, 2), Is.EqualTo((true, 3, true, 5)));
        // The first question has the wrong level and the second the wrong type; both must match.
        // No match gives an amount of 0, and for the bubble no record at all.
        Assert.That(new[] { Ask(Pie, 1), Ask(Purse, 2) }, Is.All.EqualTo((false, 0, false, (int?)null)));
    }

    [TestCase(Battery, "BoosterTokenConfig", "10", false)]
    [TestCase(Scissors, "BoosterTokenConfig", "4", false)]
    [TestCase(CheckmarkFirework, "FireworkConfig", " ", true)]
    public void ABoosterSaysWhatItsLevelDoesAndAFireworkAlsoInItsChain(TokenType type, string kind, string part, bool isDescribed)
    {
        Run.Step();
        AddChain(type, $$"""{ "$type": "{{kind}}", "_level": 2 }""");
        var config = TokensConfig.GetConfig(type, 2)!;
        // Text keys contain slashes, so a slash in the result would mean that a key was shown
        // instead of its text.
        Assert.That(config.ToolTip(), Does.Contain(part).And.Not.Contain("/"));
        Assert.That(config.Description(), Is.EqualTo(isDescribed ? config.ToolTip() : ""));
    }
}
