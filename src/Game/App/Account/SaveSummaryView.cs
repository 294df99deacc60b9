using System.Globalization;
using Lumora.Online;

namespace Lumora;

/// <summary>Shows how far one save has come: level, currencies, episodes and date.</summary>
public sealed class SaveSummaryView : Component
{
    [Stored] private Text _levelText = null!, _bucksText = null!, _gemsText = null!, _episodesText = null!, _dateText = null!;

    public void Show(BackendManager.CloudSaveInfo save)
    {
        (_levelText.Value, _episodesText.Value) = ($"{save.Level}", $"{save.CompletedEpisodes}");
        (_bucksText.Value, _gemsText.Value) = ($"{save.Bucks}", $"{save.Gems}");
        // The server's save is unknown until it has answered.
        _dateText.Value = save.Date == default ? "" : save.Date.ToString("d", CultureInfo.CurrentCulture);
    }
}
