using Lumora.Data;
using Lumora.Heroine;
using Lumora.Story;

namespace Lumora.MiniGames;

// This part of the class lets the player choose a washcloth.
public sealed partial class ShowerMiniGame
{
    public sealed class BrushChoiceData
    {
        [Stored] private Sprite _sprite = null!;
        /// <summary>The id under which the settings have the price of the washcloth.</summary>
        [Stored] private string _id = "";
        /// <summary>The sound of the washcloth when a stroke changes its direction.</summary>
        [Stored] private SoundClip? _squeak;

        public Sprite Sprite => _sprite;
        public string Id => _id;
        public SoundClip? Squeak => _squeak;
    }

    private const int Choices = 3;
    private const float IconSize = 3.2f;

    [Stored] private List<BrushChoiceData> _brushes = [];

    private MiniGameChoiceItemConfig?[] _itemConfigs = [];
    private SoundClip? _squeak;

    private static MiniGameChoiceItemConfig? FindPrice(string id)
    {
        var config = ConstantsConfig.FindMiniGameItem(id);
        if (config is null)
            Log.Error($"There is no price for {id}, so it costs nothing");
        return config;
    }

    private async Task ChooseWashcloth()
    {
        if (_brushes.Count != Choices)
        {
            Log.Error($"There are {_brushes.Count} washcloths to choose from, not {Choices}", this);
            return;
        }
        var (isChosen, story) = (false, StoryManager.CurrentStory);
        await Page.OpenAsync<ThreeChoicesPage>(new ThreeChoicesPage.ThreeChoicesParam { Options = [.. _brushes.Select(Offer)] });
        FreeInput();
        await Wait.Until(() => isChosen, Alive);
        await Page.OpenAsync<EmptyPage>();

        ThreeChoicesPage.ChoiceParam Offer(BrushChoiceData brush, int index)
        {
            var icon = Recycler.Get<SpriteSkinIcon>()!;
            icon.SetSprite(brush.Sprite, MathF.Max(brush.Sprite.Bounds.Size.X, brush.Sprite.Bounds.Size.Y) / IconSize);
            return new()
            {
                Icon = icon,
                Price = _itemConfigs[index]?.Price ?? 0,
                IsPurchased = story is not null && NarrativeDataManager.IsToolPaid(story, brush.Id),
                Preview = () => Take(brush),
                Select = () =>
                {
                    if (isChosen)
                        return;
                    if (story is not null && _itemConfigs[index] is { Price: > 0 })
                        NarrativeDataManager.OnToolPaid(story, brush.Id);
                    Take(brush);
                    BlockInput();
                    isChosen = true;
                },
            };
        }
    }

    private void Take(BrushChoiceData brush)
    {
        _brush.SetSprite(brush.Sprite);
        _squeak = brush.Squeak;
        _squeak.PlaySound();
    }
}
