using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The lesson about the locked area: the lounge is open, and the first boxes of the lower half can go.</summary>
public class AreaLessonScene() : FreeLessonScene(TutorialId.MergeBoxesUnLock)
{
    protected override void Prepare() => HouseDataManager.UnlockRoom(Room.LivingRoom);

    public override async Task Play(Player player)
    {
        await base.Play(player);
        var saved = GameService.MainGameContainer.MergeDataManager;
        Expect(saved.IsGridUnlocked(Room.LivingRoom), "the lounge's area in the save");
    }
}

/// <summary>The lesson about the locked area on a board without a lower half.</summary>
public sealed class OneHalfScene : AreaLessonScene
{
    protected override void Build()
    {
        ConstantsConfig.Instance.FromJson("""{ "_enableSecondField": false }""");
        Json.Overwrite(TokensConfig.Instance, "{ '_lockers': [{ '_room': 'LivingRoom', '_column': 3, '_row': 7, '_width': 4, '_height': 2 }] }");
        base.Build();
    }
}
