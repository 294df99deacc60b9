using Lumora.Story;

namespace Lumora;

/// <summary>Shows testers every face of the chats: each person says the name of each emotion. Then it returns to the main page.</summary>
public static class DebugChat
{
    public static async Task Run()
    {
        await Page.OpenAsync<ChatPage>(new ChatPage.ChatPageData());
        var page = BasePage.GetPage<ChatPage>()!;
        var speakers = Array.FindAll(Enum.GetValues<Person>(), static person => person is not (Person.Unknown or Person.Nola) && person.Config() != null);
        foreach (var emotion in Enum.GetValues<ChatEmotion>())
        {
            foreach (var person in speakers)
                await page.ShowMessage(person, emotion.ToString(), emotion, page.Alive);
            await page.ShowNolaMessage(emotion.ToString(), emotion, page.Alive);
        }
        TransitionManager.OpenPage<MainPage>();
    }
}
