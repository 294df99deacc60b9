using System.Numerics;

namespace Engine;

/// <summary>
/// The pages that hold the pictures of sprites, some for each bundle. In a large window coarse pictures lie on pages
/// of twice the size; their shares of the page stay the same, so nobody else notices.
/// </summary>
internal sealed class Atlas
{
    /// <summary>The screen is this wide in units, which tells how large a picture is shown.</summary>
    private const float ScreenUnits = 16;
    private const int PageSize = 1024;
    /// <summary>Holds 49 of the board's things, where a small one holds nine; a draw call binds only eight pages.</summary>
    private const int ThingsPageSize = 2048, ThingSize = 256;

    private readonly Dictionary<(object Bundle, bool Fine), List<AtlasPage>> _pages = [];

    /// <summary>Things have more pixels than a phone shows; the toolkit's parts are drawn at the size of a small one.</summary>
    public static int Density(bool fine) => !fine && Screen.Width / ScreenUnits > 48 ? 2 : 1;

    public (AtlasPage Page, Vector4 Uv) Place(VectorPicture picture)
    {
        if (!_pages.TryGetValue((picture.Bundle, picture.IsFine), out var pages))
            _pages.Add((picture.Bundle, picture.IsFine), pages = []);

        foreach (var page in pages)
            if (page.TryAdd(picture, out var uv))
                return (page, uv);
        var size = picture is { IsFine: true, IsPainted: false, Size.X: >= ThingSize } ? ThingsPageSize : PageSize;
        var fresh = new AtlasPage(Math.Max(size, picture.CellWidth), Math.Max(size, picture.CellHeight), picture.IsFine) { Name = "Page" };
        pages.Add(fresh);
        fresh.TryAdd(picture, out var place);
        return (fresh, place);
    }

    /// <summary>Pages of what was given back stay for those that show them, and go with them.</summary>
    public void StepFrame()
    {
        foreach (var (key, pages) in _pages)
        {
            var isGivenBack = key.Bundle is (AssetStore { IsGivenBack: true }, string);
            var gone = 0;
            foreach (var page in pages)
            {
                if (!isGivenBack && !page.IsAbandoned)
                    continue;
                if (page.Handle != 0 && page.LastDrawn < Clock.Frame - 1)
                    page.LeaveGpu();
                if (page.Handle == 0)
                    gone++;
            }
            if (gone == pages.Count)
                _pages.Remove(key);
        }
    }
}
