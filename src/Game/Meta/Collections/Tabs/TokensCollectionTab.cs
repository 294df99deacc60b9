/*
 * Builds a tab for each valid token category, selects the first with waiting rewards and centres
 * it if the tabs are in a scrolling list.
 */
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>Has a tab for each category of tokens.</summary>
public sealed class TokensCollectionTab : BaseCollectionTab
{
    protected override void Init(bool withFade)
    {
        var types = CollectionsConfig.GetAvailableTokenTypes().FindAll(static type => type != TokenCollectionType.None && TokensConfig.IsCollectionCategoryValid(type));
        // FindIndex gives -1 when no category has rewards, and Max turns that into 0, the first
        // tab.
        var start = Math.Max(0, types.FindIndex(static type => CollectionsDataManager.GetNotificationCount(type) > 0));
        foreach (var (index, type) in types.Index())
            AddButton<TokensTabButton>().Init(type, CollectionsConfig.GetIconInfo(type)!.IconKey, index == start, CreateTabContainer(), withFade);
        ButtonsListView?.Show(start, ListView.AnchorPosition.Center);
        PlaceButtons(withFade);
    }
}
