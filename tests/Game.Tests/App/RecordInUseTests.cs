using Lumora.Data;
using Lumora.Online;

namespace Lumora.Tests;

public class RecordInUseTests : PlayedGameTest
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    protected override GameOptions Options => base.Options with { DataFolder = _folder };

    [OneTimeTearDown]
    public void RemoveFolder() => Directory.Delete(_folder, true);

    [Test]
    public void WhicheverItIsTheGameStartsAndAsksWhatToDo()
    {
        var singles = typeof(BaseDataManager).Assembly.GetTypes().Where(static type => !type.IsAbstract && type.IsAssignableTo(typeof(BaseDataManager)));
        var names = CloudDataManager.MakeAll().Values.Select(static manager => manager.RelativeFilePath).Union(singles.Select(static type => EncryptionUtilities.GetMD5Hash(type.Name))).ToArray();
        Assert.That(names, Has.Length.GreaterThan(45));
        ExpectedErrors.AddRange(["waiting.unfinished", "together.unfinished", "preferences.json cannot be kept"]);
        foreach (var name in names.Concat(["waiting.unfinished", "together.unfinished"]))
            StartWithout(name).Dispose();
    }

    [Test]
    public void TheLogoGivesWayToTheQuestionAndThePlayersSwitchesHoldAfterIt()
    {
        using (var user = StartWithout(SettingsDataManager.Instance.RelativeFilePath))
        {
            Run.Step(180);
            Assert.That((Scene.FindFirst<SplashScreen>() == null, Velmoran.SoundManager.GlobalMusicVolume), Is.EqualTo((true, 0)));
            user.Write(Storage.ToFile(new SettingsData { Sound = false, Music = true }));
        }
        Run.Play(async () =>
        {
            await Player.Tap("Answer");
            await Reach<MainPage>();
        });
        Assert.That((Velmoran.SoundManager.GlobalSoundsVolume, Velmoran.SoundManager.GlobalMusicVolume), Is.EqualTo((0, 1)));
    }

    [Test]
    public void SettingsInUseForAMomentOfTheStartCostNoSound()
    {
        using (var user = Use(SettingsDataManager.Instance.RelativeFilePath))
        {
            user.Write(Storage.ToFile(new SettingsData { Sound = false, Music = true }));
            BeginGame();
        }
        Run.Play(Reach<MainPage>);
        Assert.That((Velmoran.SoundManager.GlobalSoundsVolume, Velmoran.SoundManager.GlobalMusicVolume), Is.EqualTo((0, 1)));
    }

    private FileStream StartWithout(string record)
    {
        var user = Use(record);
        BeginGame();
        Run.Play(static () => Wait.Until(static () => BaseMessageBox.Top is SaveNotice { ViewState: ViewState.Opened }, Game.Running));
        return user;
    }

    private FileStream Use(string record)
    {
        Run.Dispose();
        foreach (var file in Directory.GetFiles(_folder))
            File.Delete(file);
        return File.Open(Path.Combine(_folder, record), FileMode.CreateNew, FileAccess.ReadWrite, FileShare.None);
    }
}
