namespace Engine;

public enum UpdateAvailability { Unknown, NotAvailable, Available, InProgress }

public enum UpdateStatus { Unknown, Pending, Downloading, Downloaded, Installing, Installed, Failed, Cancelled }

/// <summary>The store's own way to bring a newer version of the game while the player plays on.</summary>
public interface IStoreUpdates
{
    /// <summary>Nothing when the store could not be asked.</summary>
    Task<UpdateAvailability?> Check();
    /// <summary>The store shows its dialog and downloads. <see cref="Status"/> tells how far it is.</summary>
    void Start();
    UpdateStatus Status { get; }
    /// <summary>Installs what was downloaded and starts the game anew.</summary>
    void Install();
}

/// <summary>Where the game did not come from a store, there is never an update.</summary>
public sealed class NoStore : IStoreUpdates
{
    public UpdateStatus Status { get; private set; }
    public Task<UpdateAvailability?> Check() => Task.FromResult<UpdateAvailability?>(UpdateAvailability.NotAvailable);
    public void Start() => Status = UpdateStatus.Failed;
    public void Install() { }
}
