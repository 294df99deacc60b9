/*
 * Prepares the cameras and a player for tests of looks, and gives them short ways to make a
 * figure, build a look and read back what the figure wears. Items are named by the last part of
 * their id, such as Duck, and a name that is missing or occurs twice throws.
 */
using Lumora.Heroine;

namespace Lumora.Tests;

/// <summary>Tests of looks, with a new player, the shipped catalogue and Nola's figure as an episode shows it.</summary>
public abstract class LookTest : GameTest
{
    protected static SkinModificationBuilder Current => SkinModificationBuilder.Current;

    [SetUp]
    public void MakeAProfile()
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        Data.PlayerDataManager.Init();
    }

    protected static BaseNolaView Figure(string template = "StoryNolaView") => Resources.Load<SceneObject>("Characters/Nola/" + template)!.Copy().Get<BaseNolaView>()!;

    /// <summary>Finds an item by the last part of its own id.</summary>
    protected static BaseSkinItemData Item(string name) => SkinStorage.SkinStorages.SelectMany(storage => storage.Items).Single(item => item.Name == name);

    /// <summary>
    /// Changes are laid over the player's present look in the order given.
    /// </summary>
    protected static SkinModificationBuilder Look(params string[] changes)
    {
        var look = SkinDataManager.GetCurrentSkinBuilder();
        foreach (var name in changes)
            look.Change(Item(name));
        return look;
    }

    protected static string Clip(BaseNolaView figure) => figure.Skeleton.State.GetCurrent(0)!.Clip.Name;
    protected static Color Tint(BaseNolaView figure, string slot) => figure.Skeleton.Skeleton.FindSlot(slot)!.Color;

    /// <summary>
    /// False while the skin is not loaded. Otherwise each picture the skin has must be the one
    /// worn; slots it leaves empty are passed over.
    /// </summary>
    protected static bool Wears(BaseNolaView figure, string name)
    {
        var skeleton = figure.Skeleton.Skeleton;
        if (skeleton.Data.FindSkin(Item(name).Skin) is not { } skin)
            return false;
        return skeleton.Data.Slots.All(slot => skin.Get(slot.Index, slot.Name) is not { } picture || skeleton.Skin!.Get(slot.Index, slot.Name) == picture);
    }
}
