using Lumora.Heroine;

namespace Lumora.MiniGames;

// This part of the class turns the levels of the template into those of the game.
public sealed partial class PickOutfitMiniGame
{
    /// <summary>A level as it is written in the template.</summary>
    public sealed class PickOutfitChoiceData
    {
        [Stored] private SkinCategory _category;
        [Stored] private PickOutfitItemData[] _choices = [];

        public static implicit operator Level(PickOutfitChoiceData data) => new(data._category, [.. data._choices.Select(static choice => (Suit)choice).Where(static suit => suit.Datas.Length > 0)]);
    }

    /// <summary>A look as it is written in the template: the ids of all its items. The first one gives the icon.</summary>
    public sealed class PickOutfitItemData
    {
        [Stored] private string[] _skins = [];

        public static implicit operator Suit(PickOutfitItemData data) => new([.. data._skins.Select(Find).OfType<BaseSkinItemData>()]);

        private static BaseSkinItemData? Find(string id)
        {
            var item = SkinStorage.FindSkin(id);
            if (item == null)
                Log.Error($"There is no look {id} to pick");
            return item;
        }
    }

    public sealed record Level(SkinCategory Category, Suit[] Suits)
    {
        /// <summary>Whether the level is about the face, and so is shown in a close-up.</summary>
        public bool IsFaceOutfit => Category is not (SkinCategory.Suit or SkinCategory.SkinTone);
    }

    /// <summary>A look: all the items that Nola puts on together.</summary>
    public sealed record Suit(BaseSkinItemData[] Datas);
}
