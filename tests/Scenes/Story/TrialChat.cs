using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>What a player does in a chat.</summary>
public static class TrialChat
{
    public static ChatPage Page => BasePage.GetPage<ChatPage>()!;
    public static ChatListItem[] Messages => [.. Page.ChatView.Items.Cast<ChatListItem>()];

    private static bool IsOver => !BasePage.IsOpened<ChatPage>() || BasePopup.Top is StoryCompletePopup;
    private static bool HasFailed => BasePopup.Top is RetryEpisodePopup or SaveHerPopup;

    /// <summary>Taps the messages away until answers can be chosen, and tries again after a failure. True when the page has gone instead.</summary>
    public static async Task<bool> ReadChat(this Player player)
    {
        while (true)
        {
            await Wait.Until(static () => IsOver || HasFailed || Page.TapArea.IsActiveAndEnabled || Page.AnswersPanel is { IsShowed: true, IsLocked: false }, Game.Running);
            if (HasFailed)
            {
                await player.TryAgain();
                continue;
            }

            if (IsOver || Page.AnswersPanel.IsShowed)
                return IsOver;
            await player.Tap("TapArea");
            await Wait.NextFrame(Game.Running);
        }
    }

    /// <summary>Gives the first answer that fits, or else the last one.</summary>
    public static async Task Answer(this Player player, Func<ChatAnswerData, bool> fits)
    {
        var answers = Page.AnswersPanel.Items;
        await player.Tap(Player.PlaceOf((answers.FirstOrDefault(view => fits(view.Data)) ?? answers[^1]).Object));
        await Wait.NextFrame(Game.Running);
    }

    /// <summary>From an open chat page until it has gone, or the end is celebrated.</summary>
    public static async Task WinChat(this Player player)
    {
        while (!await player.ReadChat())
            await player.Answer(static answer => !answer.IsWrongLine && !answer.IsAd);
    }
}
