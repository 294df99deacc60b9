using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>The board with tokens that count down and give others.</summary>
public abstract class BoxTest : InfoPanelTest
{
    protected int Count(TokenType type) => Grid.Holders.Count(holder => holder.TokenData.Type == type);
    protected T At<T>(int i, int j = 0) where T : BaseToken => (T)Board.At(i, j).Token;

    /// <summary>That row, and boxes on all other cells.</summary>
    protected static string[] Crowded(string row) => [row, .. Enumerable.Repeat("[k1] [k1] [k1] [k1] [k1] [k1] [k1]", MergeGrid.CurrentGridHeight - 1)];

    /// <summary>The game is away for most of that time, and sees the last ten seconds tick.</summary>
    protected void Leap(double seconds)
    {
        Player.SetDate(Clock.UtcNow.AddSeconds(seconds - 10));
        Pass(10.05);
    }

    protected void WatchVideo(bool toItsEnd)
    {
        Press("Video");
        Pass(1);
        if (!toItsEnd)
            Play(() => TrialAds.Leave(Player));
        Pass(toItsEnd ? 7 : 1);
    }
}
