/*
 * Checks how a text is found and which language is used. There are two sources: the SDK's tables,
 * read by key through Texts or GetTranslations, and a cache of registered entries, read by id and
 * language. StartIn restarts the game on a device with a given locale, while Register fills the
 * cache without a restart. The two sources treat formats, missing texts and missing arguments
 * differently, so several tests put them side by side. The last tests cover the conversions
 * between locales, names and the two language enums.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Online;
using static Lumora.Localization.SystemLanguage;

namespace Lumora.Tests;

public class TextLookupTests : LanguageTest
{
    [TestCase("en", English_en, "Play")]
    [TestCase("de", German_de, "Spielen")]
    [TestCase("fr", French_fr, "Jouer")]
    [TestCase("es", Spanish_es, "Jugar")]
    [TestCase("it", Italian_it, "Gioca")]
    [TestCase("pt", Portuguese_pt, "Jogar")]
    [TestCase("ru", Russian_ru, "Играть")]
    [TestCase("uk", Ukrainian_uk, "Грати")]
    [TestCase("ar", Arabic_ar_AE, "لعب")]
    [TestCase("zh", Chinese_zh_CN, "开始")]
    [TestCase("ja", Japanese_ja, "プレイ")]
    [TestCase("ko", Korean_ko, "플레이")]
    [TestCase("hi", Hindi_hi, "खेलें")]
    [TestCase("pl", Polish_pl, "Play")]
    public void TheGameStartsInTheChosenLanguage(string code, SystemLanguage language, string play)
    {
        // The saved choice is read at the start, so it is set before StartIn and must win over the
        // Italian device. For pl the language is Polish, although the word is the English one.
        Preferences.SetText(PellkitConfig.OverrideLanguageKey, code);
        StartIn("it-IT");
        Assert.That((Texts.Common.Play, TextLocalization.Language, Font.Language), Is.EqualTo((play, language, code)));
    }

    [Test]
    public void WhatALanguageLacksComesInEnglishAndWhatAllLackAsItsKey()
    {
        StartIn("de-DE");
        // Deliver changes only the German table. Play therefore falls back to English, while
        // Shop/Blank, which English lacks as well, stays empty instead of showing its key.
        Deliver(Keys.Common.Play, "");
        Deliver("Shop/Blank", "");
        // Rakes has words in English only, and Sushi's first level has none, so its key is shown.
        Assert.That(new[] { Texts.Common.Play, Texts.Tokem.Rakes.Level1, Texts.Token.Sushi.Level1, TextLocalization.GetTranslations("Shop/Blank"), Texts.Token.Cosmetics.Level3 },
            Is.EqualTo(["Play", "Rake", "Token/Sushi/Level1", "", "Nagellack"]));
    }

    [Test]
    public void EveryThingOfTheCatalogueHasItsNameInEveryLanguage()
    {
        StartIn("de-DE");
        // A chain with MaxLevel 3 needs four keys: Level1 to Level3 and the chain's own name.
        var keys = TokensConfig.Chains.SelectMany(chain => Enumerable.Range(1, chain.MaxLevel).Select(level => $"Token/{chain.Type}/Level{level}").Append($"Token/{chain.Type}"));
        Assert.That(keys.Except(keys.Where(TextCheck.Shipped().IsTranslated)), Is.Empty);
        Assert.That(TokenHelper.Name((TokenType.Cosmetics, 3)), Is.EqualTo("Nagellack"));
    }

    [Test]
    public void TheLanguageIsAnnouncedWhenFirstReadChangedOrForced()
    {
        StartIn("de-DE");
        var heard = new List<SystemLanguage>();
        TextLocalization.LanguageChanged += heard.Add;
        // A plain lookup goes to the SDK and does not settle the language, so nothing is announced
        // yet.
        _ = Texts.Common.Play;
        Assert.That(heard, Is.Empty);

        // Both parts need the language, but only the first announces it. Of the three calls that
        // follow, the unforced German one is silent, which leaves three events.
        _ = (Texts.Common.Day(1), TextLocalization.Language);
        TextLocalization.InitLanguage(German_de, false);
        TextLocalization.InitLanguage(German_de, true);
        TextLocalization.InitLanguage(French_fr, false);
        Assert.That(heard, Is.EqualTo([German_de, German_de, French_fr]));
        // InitLanguage changes only the game's own language. The SDK still answers in German until
        // it is switched itself, as SwitchTo does.
        Assert.That((TextLocalization.Language, Texts.Common.Play), Is.EqualTo((French_fr, "Spielen")), "The words are the SDK's");
    }

    [Test]
    public void ByKeyAFormatAppliesAndThroughTheCacheItIsOnlyAName()
    {
        var entry = NewEntry("Shop/Left", (English_en, "{0:00}/{1:count:int}"));
        Register(entry);
        // The SDK's table gets the same text without the name and type, because there the part
        // after the colon is a real format.
        Deliver("Shop/Left", "{0:00}/{1}");
        using (Assert.EnterMultipleScope())
        {
            Assert.That(TextLocalization.GetTranslations("Shop/Left", 5, 6, 7), Is.EqualTo("05/6"));
            // Without a language the entry asks the SDK by key, so 5 becomes 05. With a language,
            // as in the next check, the cache reads 00 as the parameter's name and gives 5. Either
            // way a surplus 7 is ignored and a missing value throws.
            Assert.That(entry.GetValue(5, 6), Is.EqualTo("05/6"));
            Assert.That(entry.GetValue(English_en, 5, 6, 7), Is.EqualTo("5/6"));
            Assert.That(() => TextLocalization.GetTranslations("Shop/Left", 5), Throws.TypeOf<FormatException>());
            Assert.That(() => entry.GetValue(English_en, 5), Throws.TypeOf<FormatException>());
        }
    }

    [Test]
    public void FormattedArabicIsShapedOnceAndKeepsItsNumbersAndTags()
    {
        StartIn("ar-EG");
        var time = Texts.Common.HourMinute(12, 34);
        Deliver(Keys.Merge.UnlockSlotElement.TimeLeft, "بعد {0}");
        using (Assert.EnterMultipleScope())
        {
            // Shaped text is stored in visual order, so the hours come last in the string and show
            // on the right. The digits stay as they are.
            Assert.That(time, Is.EqualTo("\uFEA9 34 \uFEB1 12"));
            Assert.That(new TimeSpan(12, 34, 0).ToTimerText(2), Is.EqualTo(time));
            // The time is already shaped. Shaping it again with the sentence would turn its order
            // round, so it must come through unchanged.
            Assert.That(Texts.Merge.UnlockSlotElement.TimeLeft(time), Is.EqualTo($"{time} \uFEAA\uFECC\uFE91"));
            Assert.That(Texts.Tooltip.TokenObstacle("<q=Hammer1>", "<q=CrazyCan1>"), Does.Contain("<q=Hammer1>").And.Contain("<q=CrazyCan1>"));
            Assert.That(ArabicShaping.IsNeeded(Texts.Common.Play), "A plain lookup is as it was written");
        }
    }

    [Test]
    public void TheCacheAnswersByIdAndLanguage()
    {
        var entry = NewEntry(Keys.Common.Play, (English_en, "Go {0}"), (German_de, ""), (Arabic_ar_AE, "بعد {0:count:int}"));
        var shorter = NewEntry("Shop/Open", (English_en, "Open"));
        // Nothing is registered yet, so the entry returns null and logs its id instead of
        // throwing.
        Assert.That(entry.GetValue(English_en), Is.Null);
        Assert.That(Run.Log.Select(e => e.Text), Does.Contain($"[Localization] KeyId {entry.Id} is not found"));

        Register(entry, shorter);
        using (Assert.EnterMultipleScope())
        {
            // The second entry has no German at all, but the first brings German into the cache,
            // so English stands in for both. Without arguments {0} stays as written.
            Assert.That(new[] { entry.GetValue(German_de), shorter.GetValue(German_de) }, Is.EqualTo(["Go {0}", "Open"]), "English stands in");
            // No registered entry has French, so the cache cannot answer and the key is looked up
            // in the SDK, whose language is English here.
            Assert.That(new[] { entry.GetValue(French_fr), entry.Value }, Has.All.EqualTo("Play"), "The SDK answers");
            Assert.That(entry.GetValue(Arabic_ar_AE, 12), Is.EqualTo("12 \uFEAA\uFECC\uFE91"));
            // Flipping one bit gives an id that no entry has. Asked directly by id, the filled
            // cache throws.
            Assert.That(() => TextLocalization.GetTranslations(entry.Id ^ 1, English_en), Throws.TypeOf<KeyNotFoundException>());
        }
    }

    [Test]
    public void ASecondEntryWithTheSameIdOrKeyEndsTheCache([Values] bool sameId)
    {
        Entry[] entries = [NewEntry("Shop/A"), NewEntry(sameId ? "Shop/B" : "Shop/A"), NewEntry("Shop/C")];
        // The id follows the Guid, so copying the Guid makes the ids equal while the keys differ.
        if (sameId)
            entries[1].Guid = entries[0].Guid;
        Register(entries);
        using (Assert.EnterMultipleScope())
        {
            // Filling stops at the second entry, so the third is missing in both cases. With equal
            // ids the second seems present only because it shares the first one's id. Lookups
            // through the SDK go on working.
            Assert.That(entries.Select(e => TextLocalization.ContainsKey(e.Id)), Is.EqualTo([true, sameId, false]));
            Assert.That((TextLocalization.ContainsKey("Shop/A"), TextLocalization.ContainsKey("Shop/B"), Texts.Common.Play), Is.EqualTo((true, false, "Play")));
            Assert.That(Run.Errors, Has.One.Items);
        }
    }

    [Test]
    public void APlainLookupAllocatesNothing()
    {
        StartIn("de-DE");
        // The three lookups take the three ways: found in German, found in English, and found
        // nowhere. The lambda is static, so it captures nothing that would itself take memory.
        Assert.That(Memory.Taken(static () => _ = (Texts.Common.Play, Texts.Tokem.Rakes.Level1, Texts.Token.Sushi.Level1)), Is.Zero);
    }

    /// <summary>
    /// The way back need not end where it began: Chinese becomes Chinese_zh_CN and returns as
    /// ChineseSimplified. A language without a counterpart becomes Unknown both ways.
    /// </summary>
    [TestCase(PellkitLanguage.Norwegian, Norwegian_nb, PellkitLanguage.Norwegian)]
    [TestCase(PellkitLanguage.Chinese, Chinese_zh_CN, PellkitLanguage.ChineseSimplified)]
    [TestCase(PellkitLanguage.ChineseTraditional, Chinese_zh_TW, PellkitLanguage.ChineseTraditional)]
    [TestCase(PellkitLanguage.Hungarian, Unknown, PellkitLanguage.Unknown)]
    [TestCase((PellkitLanguage)44, Unknown, PellkitLanguage.Unknown)]
    public void TheSdksLanguagesAreOursAndBack(PellkitLanguage theirs, SystemLanguage ours, PellkitLanguage back) =>
        Assert.That((theirs.ToSystemLanguage(), ours.ToPellkitLanguage()), Is.EqualTo((ours, back)));

    [Test]
    public void NamesAndCodesCountOnlyWhenExact()
    {
        using (Assert.EnterMultipleScope())
        {
            Assert.That(new[] { "pt_BR", "PT_br", "zh", "ar", "", "English" }.Select(Locale.String2Language), Is.EqualTo([Portuguese_pt_BR, Unknown, Unknown, Unknown, Unknown, Unknown]));
            // The text "7" must not pass as the enum's number, as it would with a plain
            // Enum.Parse.
            Assert.That(new[] { "German_de", "german_de", "7" }.Select(TextLocalization.GetLanguageByName), Is.EqualTo([German_de, Unknown, Unknown]));
            Assert.That(new[] { "text_ar", "TEXT_AR" }.Select(SystemLanguageExtensions.GetLanguageFromPellkitName), Is.EqualTo([Arabic_ar_AE, Unknown]));
            Assert.That(new[] { "Hindi_hi", "English_en_US" }.Select(SystemLanguageExtensions.GetLanguageForPellkitName), Is.EqualTo(["text_hi", ""]));
        }
    }

    [TestCase("en-US", English_en_US)]
    [TestCase("en_US", English_en_US)]
    [TestCase("en-GB", English_en)]
    [TestCase("en-IN", English_en)]
    [TestCase("zh-Hans-CN", Chinese_zh_CN)]
    [TestCase("fil-PH", Finnish_fi)]
    [TestCase("ar-EG", Unknown)]
    [TestCase("de-DE", Unknown)]
    [TestCase("?", Unknown)]
    [TestCase("", Unknown)]
    public void TheDevicesLocaleFindsASupportedLanguage(string locale, SystemLanguage language)
    {
        // The supported languages are those of the registered entries, and empty texts are enough.
        // German is in none of them, so de-DE gives Unknown. The region decides between the two
        // kinds of English: en-US has its own, while en-GB and en-IN get the general one.
        Register(NewEntry("Shop/Open", (English_en, ""), (English_en_US, ""), (Chinese_zh_CN, ""), (Finnish_fi, ""), (Arabic_ar_AE, "")));
        Phone.Language = locale;
        Assert.That(Locale.GetSystemLanguage(), Is.EqualTo(language));
    }
}
