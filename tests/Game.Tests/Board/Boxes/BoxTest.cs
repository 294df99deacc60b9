using Lumora.Merge;
using Lumora.Scenes;
using Velmoran.Services;

namespace Lumora.Tests;

/// <summary>The base of tests with tokens that count down and give others.</summary>
public abstract class BoxTest : InfoPanelTest
{
    protected int Count(TokenType type) => Grid.Holders.Count(holder => holder.TokenData.Type == type);
    protected T At<T>(int i, int j = 0) where T : BaseToken => (T)Board.At(i, j).Token;

    /// <summary>Returns a board with this row at the top, and boxes on all other cells.</summary>
    protected static string[] Crowded(string row) => [row, .. Enumerable.Repeat("[k1] [k1] [k1] [k1] [k1] [k1] [k1]", MergeGrid.CurrentGridHeight - 1)];

    /// <summary>Lets so many seconds pass. The player is away until the last ten, which the game sees tick.</summary>
    protected void Leap(double seconds)
    {
        Player.SetDate(Clock.UtcNow.AddSeconds(seconds - 10));
        Pass(10.05);
    }

    protected void WatchVideo(bool toItsEnd)
    {
        Press("Video");
        Play(() => toItsEnd ? TrialAds.Watch(Player) : TrialAds.Leave(Player));
        Pass(2);
    }

    /// <summary>Asks for the video of the first cell's token, which throws, and then lets the seconds pass.</summary>
    protected void BreakVideoAndWait(double seconds)
    {
        Advertisements.RewardedVideo.Providers.Add(new BrokenVideo());
        TrialAds.SwitchOn();
        Board.At(0, 0).Token.GetInfoPanelParams()!.AdsButtonParams!.ClickCallback!();
        Run.Step();
        Player.SetDate(Clock.UtcNow.AddSeconds(seconds - 2));
        Run.Play(() => Wait.Seconds(3, Game.Running), limit: 600);
        Assert.That(Run.Errors.Single(), Does.Contain(BrokenVideo.Fault));
        Assert.That(Scene.FindFirst<Blocker>(), Is.Null);
    }

    private sealed class BrokenVideo : IRewardedVideoProvider
    {
        public const string Fault = "The video broke.";

        public bool IsAvailable => true;
        public bool IsAvailablePlacement(string placement) => true;
        public void Show(Action? completed, Action? skipped, Action? failed, string? placement) => throw new InvalidOperationException(Fault);
    }
}
