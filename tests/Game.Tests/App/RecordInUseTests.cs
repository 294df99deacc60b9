using Lumora.Data;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class RecordInUseTests : PlayedGameTest
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly FileStream _user;

    public RecordInUseTests() => _user = File.Open(Path.Combine(_folder, EncryptionUtilities.GetMD5Hash(nameof(TutorialDataManager))), FileMode.CreateNew, FileAccess.ReadWrite, FileShare.None);

    protected override GameOptions Options => base.Options with { DataFolder = _folder };

    [OneTimeTearDown]
    public void RemoveFolder()
    {
        _user.Dispose();
        Directory.Delete(_folder, true);
    }

    [Test]
    public void TheLogoGivesWayToTheQuestionWhatToDo()
    {
        Run.Play(async () =>
        {
            await Wait.Until(static () => BaseMessageBox.Top is SaveNotice { ViewState: ViewState.Opened }, Game.Running);
            await Wait.Seconds(3, Game.Running);
        });
        Assert.That(Scene.FindFirst<SplashScreen>() == null);
    }
}
