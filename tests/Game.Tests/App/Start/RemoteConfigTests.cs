using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Online;
using Newtonsoft.Json.Linq;

namespace Lumora.Tests;

/// <summary>With the configuration's file in a real data folder.</summary>
public class RemoteConfigTests : PlayedGameTest
{
    private DirectoryInfo? _folder;

    protected override GameOptions Options => base.Options with { DataFolder = (_folder ??= Directory.CreateTempSubdirectory("data")).FullName };

    [TearDown]
    public void Clean()
    {
        Run.Game.Dispose();
        _folder!.Delete(recursive: true);
        _folder = null;
    }

    [Test]
    public void GoodValuesApplyBeforeTheBoardIsBuiltAndABrokenOneIsLeftOut()
    {
        ExpectedErrors.Add("TokensConfig cannot be read");
        var shipped = Json.Write(TokensConfig.Instance);
        Write(("TokensConfig", "{ broken"), ("TipsConfig", ""), ("TikTokStorage", "{}"),
            ("ConstantsConfig", """{ "_initialGemsAmount": 7, "_energyConfig": { "_maxEnergy": 300 } }"""));
        Restart();
        Run.Play(Reach<MainPage>);

        Assert.That((PlayerDataManager.Gems, GameService.MainGameContainer.MergeDataManager.EnergyController.MaxEnergy), Is.EqualTo((7, 300)));
        Assert.That(Json.Write(TokensConfig.Instance), Is.EqualTo(shipped));
        Assert.That(TipsConfig.GetTipKey(), Is.Not.Null);
        Assert.That(Run.Errors.Count(), Is.EqualTo(1));
    }

    [Test]
    public void SavingTheFileDuringPlayReloadsTheManagers()
    {
        Run.Play(Reach<MainPage>);
        var languages = 0;
        TextLocalization.LanguageChanged += _ => languages++;
        Write(("GameConfig", """
            { "_tokenReplacementConfig": { "_replacementPairs": [{ "_from": { "_type": "Pie", "_level": 1 }, "_to": { "_type": "Pie", "_level": 2 } }] } }
            """));
        Run.Step(5, seconds: 1);
        Assert.That(GameConfig.TokenReplacementConfig.TryGetValue(TokenType.Pie, 1, out _));
        Assert.That(languages, Is.EqualTo(1));
    }

    private void Write(params (string Name, string Json)[] values)
    {
        var file = new FileInfo(Path.Combine(_folder!.FullName, RemoteConfigFile.Name));
        file.Directory!.Create();
        File.WriteAllText(file.FullName, new JObject { ["game_settings"] = new JObject(values.Select(v => new JProperty(v.Name, v.Json))) }.ToString());
    }
}
