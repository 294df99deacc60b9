using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>Plays chats as a player would.</summary>
public static class TrialChat
{
    public static ChatPage Page => BasePage.GetPage<ChatPage>()!;
    public static ChatListItem[] Messages => [.. Page.ChatView.Items.Cast<ChatListItem>()];

    private static bool IsOver => !BasePage.IsOpened<ChatPage>() || BasePopup.Top is StoryCompletePopup;
    private static bool HasFailed => BasePopup.Top is RetryEpisodePopup or SaveHerPopup;

    /// <summary>Taps the messages away until answers can be chosen, and tries again after a failure. True when the chat is over instead.</summary>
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

    /// <summary>Gives the first answer that fits, or the last one if none does.</summary>
    public static async Task Answer(this Player player, Func<ChatAnswerData, bool> fits)
    {
        var answers = Page.AnswersPanel.Items;
        await player.Tap(Player.PlaceOf((answers.FirstOrDefault(view => fits(view.Data)) ?? answers[^1]).Object));
        await Wait.NextFrame(Game.Running);
    }

    /// <summary>Plays an open chat with right answers until its page has closed or its end is celebrated.</summary>
    public static async Task WinChat(this Player player)
    {
        while (!await player.ReadChat())
            await player.Answer(static answer => !answer.IsWrongLine && !answer.IsAd);
    }
}
