/*
 * Checks the shipped catalogue, its texts and the first layout for mistakes that loading alone
 * would not show. Most tests filter the records down to those that break a rule and expect an
 * empty list, so a failure names the offenders. Records joins the levels of all chains and feeds
 * most of these filters.
 */
using Lumora.Merge;
using Newtonsoft.Json;

namespace Lumora.Tests;

/// <summary>Tests of the rules that the shipped catalogue must keep, whatever is added to it.</summary>
public class CatalogueContentTests : BoardDataTest
{
    private static IEnumerable<BaseTokenConfig> Records => TokensConfig.Chains.SelectMany(static chain => chain.Levels);

    [Test]
    public void ChainsAreWholeAndNameOnlyTokensThatExist()
    {
        Assert.That(TokensConfig.Chains.Select(static chain => chain.Type), Is.Unique);
        // Counting just the levels of the chain's own type also catches a record that was filed
        // under the wrong chain, or a gap below the highest level.
        Assert.That(TokensConfig.Chains.Where(static chain => chain.Levels.Count(level => level.Type == chain.Type) != chain.MaxLevel).Select(static chain => chain.Type), Is.Empty);

        // Gathers both directions of reference, from producers to what they drop and from tokens
        // to their parent. GetConfig answers null for a token without a record.
        var named = Records.OfType<IProducerConfig>().SelectMany(static producer => producer.ChildItems).Select(static child => child.Item)
            .Concat(Records.Select(static record => record.Parent).OfType<BaseTokenData>());
        Assert.That(named.Where(static token => TokensConfig.GetConfig(token.Type, token.Level) is null), Is.Empty);
        // The only product of a generator must not be announced as a rare find.
        Assert.That(Records.OfType<IParentConfig>().Where(static g => g.ChildItems is [{ Weight: not 100 }]).Select(static g => g.ChildItems[0]), Is.Empty);
    }

    [Test]
    public void EveryTokenHasItsNameInAllLanguages()
    {
        // Each chain needs a key such as Token/Pie, and each level one such as Token/Pie/Level1.
        var keys = TokensConfig.Chains.Select(static chain => $"Token/{chain.Type}").Concat(Records.Select(static record => $"Token/{record.Type}/Level{record.Level}")).ToArray();
        var tables = Directory.GetFiles(Path.Combine(TrialContent.WorkingCopy, "Resources/Texts"), "*.json")
            .ToDictionary(static file => Path.GetFileName(file), static file => JsonConvert.DeserializeObject<Dictionary<string, string>>(File.ReadAllText(file))!);
        // A new language changes this number. The count keeps the check below from passing because
        // files were not found.
        Assert.That(tables, Has.Count.EqualTo(13));
        Assert.That(tables.SelectMany(table => keys.Where(key => string.IsNullOrWhiteSpace(table.Value.GetValueOrDefault(key))).Select(key => $"{table.Key}: {key}")), Is.Empty);
    }

    [Test]
    public void WhatOrdersAskForCanBeSoldAndGeneratorPiecesCannotBeLost()
    {
        // A record counts as wanted when the settings of the orders know its type, whatever its
        // level.
        var wanted = Records.Where(static record => TaskGenerationSystemConfig.GetTokenConfig(record.Type) is not null).ToArray();
        Assert.That(wanted.DistinctBy(static record => record.Type).Count(), Is.EqualTo(15));
        Assert.That(wanted.Where(static record => record is not { CanBeSold: true, SellingCurrencyType: Currency.Bucks }).Select(Name), Is.Empty);
        // IsParent is asked for the whole chain here, so this reaches the lower levels that are
        // merged into a generator.
        Assert.That(Records.Where(static record => record is TokenConfig && TokenHelper.IsParent(record.Type) && (record.CanBeSold || record.Category == TokenCategory.Regular)).Select(Name), Is.Empty);
    }

    // The migration of old boards would take boxed or webbed tokens from a chest for leftovers of the first layout, and replace them.
    [Test]
    public void NoLootBoxReleasesBoxedOrWebbedTokens() => Assert.That(
        Records.OfType<LootBoxConfig>().Where(static box => box.ChildItems.Any(static child => child.State is InitialTokenState.Frozen or InitialTokenState.Box)).Select(Name), Is.Empty);

    [Test]
    public void TheLowerBoardIsAllAreasFullOfCoveredThings()
    {
        var lower = Board.GetTokens().Where(static token => token.J >= MergeGrid.MinGridHeight).ToArray();
        Assert.That(lower, Has.Length.EqualTo(63));
        // Each cell must lie in exactly one area. With none it could not be locked, and with two
        // it would belong to both.
        Assert.That(lower.Where(static token => TokensConfig.Lockers.Count(area => area.Covers(token.I, token.J)) != 1
            || token.Modifier is not (BoxedTokenModifier or LockedTokenModifier) || TokenHelper.IsParent(token.Type)), Is.Empty);
        // A layout entry without a record is skipped with this warning.
        Assert.That(Logged(LogLevel.Warning), Has.None.StartsWith("Token config"));
    }

    private static string Name(BaseTokenConfig record) => $"{record.Type}:{record.Level}";
}
