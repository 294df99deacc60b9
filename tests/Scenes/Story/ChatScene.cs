/*
 * Starts the game in a single chat, which ChatTest loads and hands to PhoneChatRunner, and reads
 * it once Brad is in sight.
 */
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The real game, beginning in one chat without a story around it.</summary>
public sealed class ChatScene : TestScene
{
    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(ChatTest)).Add<ChatTest>();

    public override async Task Play(Player player)
    {
        await player.See("Brad");
        Expect(!await player.ReadChat(), "answers");
    }
}

public sealed class ChatTest : ShortStart
{
    /// <summary>
    /// The id is the path that Begin loads, so a dialogue project must exist there.
    /// </summary>
    [Stored] private AssetReference _project = new("Chats/1_3/Chat");

    protected override void Begin() => PhoneChatRunner.Run(Resources.Load<DialogueProject>(_project.Id)!);
}
