using Velmoran.AssetManagement;

namespace Lumora.Tests;

public class LowStorageTests : GameTest
{
    [TestCase(0, LoadingErrorResolve.Retry)]
    [TestCase(Alert.Dismissed, LoadingErrorResolve.Cancel)]
    public void AllWhoAskShareOneAlertAndItsAnswer(int choice, LoadingErrorResolve expected)
    {
        var answers = Enumerable.Range(0, 3).Select(_ => new NativeLowStorageSpaceResolver().GetResolve()).ToArray();
        Run.Step();
        var alert = Alert.Open.Single();
        Assert.That((alert.Title, alert.Buttons.Single()), Is.EqualTo(("Storage is full", new AlertButton("Try again", AlertStyle.Positive))));
        alert.Choose(choice);
        Run.Step();
        Assert.That(answers.Select(a => a.IsCompleted ? a.Result : (LoadingErrorResolve?)null), Is.All.EqualTo(expected));
    }

    [Test]
    public void WhoeverTriesInVainAsksAnewWhileTheOthersHaveTheirAnswer()
    {
        var again = AskTwice();
        var other = new NativeLowStorageSpaceResolver().GetResolve();
        Alert.Open.Single().Choose(0);
        Run.Step();
        Assert.That((other.IsCompleted, again.IsCompleted, Alert.Open.Count), Is.EqualTo((true, false, 1)));
        Alert.Open.Single().Choose(0);
        Run.Step();
        Assert.That(again.IsCompleted);

        static async Task AskTwice()
        {
            await new NativeLowStorageSpaceResolver().GetResolve();
            await new NativeLowStorageSpaceResolver().GetResolve();
        }
    }
}
