namespace Lumora.Tests;

public class DataFolderCheckTests
{
    [Test]
    public void ThePlayerHearsAtTheStartThatNothingCanBeSavedAndMayTryAgain()
    {
        // Nobody can write below a file, whatever his rights.
        var obstacle = Path.GetTempFileName();
        using (var run = GameTest.Start(new() { DataFolder = Path.Combine(obstacle, "data"), BeforeFirstScene = Startup.BeforeFirstScene, AfterFirstScene = Startup.AfterFirstScene }))
        {
            run.Game.Start();
            Assert.That(Alert.Open.Single().Message, Does.Contain("progress").And.Contain(obstacle));
            Alert.Open[0].Choose(0);
            Assert.That(Alert.Open, Has.Count.EqualTo(1));

            File.Delete(obstacle);
            Alert.Open[0].Choose(0);
            Assert.That(Alert.Open, Is.Empty);
        }
        Directory.Delete(obstacle, true);
    }
}
