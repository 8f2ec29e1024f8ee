/*
 * Starts its work in the constructor and reports through IsDone, which is set last, after Error,
 * Bytes and IsUnstored. A listed package that the cache holds is read in the background, and a
 * failed read falls back to the download. Downloaded packages are hashed and stored in the
 * background before they count as done. Without a package, the bytes are passed on unchecked.
 */
namespace kel.core;

/// <summary>
/// Fetches one file. A package that the manifest lists comes through the download cache and must match its hash.
/// </summary>
public sealed class PackageRequest : IWaitable, IDisposable
{
    private readonly string _address;
    private readonly PackageInfo? _package;
    private WebRequest? _web;
    private bool _abandoned;

    public PackageRequest(string address, PackageInfo? package)
    {
        (_address, _package) = (address, package);
        if (package is null || !DownloadCache.Holds(package))
        {
            Download();
            return;
        }

        string path = DownloadCache.PathOf(package);
        Background.Run(() => DownloadCache.Read(path, package.Hash), read => OnCacheRead(read.Result));
    }

    public bool IsDone { get; private set; }

    public string? Error { get; private set; }

    /// <summary>The package arrived and can be used, but the disk refused it.</summary>
    public bool IsUnstored { get; private set; }

    public byte[]? Bytes { get; private set; }

    /// <summary>
    /// Stays 0 during a cache read, as there is no web request yet.
    /// </summary>
    public float Progress => IsDone ? 1 : _web?.Progress ?? 0;

    public void Dispose()
    {
        // Dispose doesn't stop a running cache read, so the flag keeps its miss from starting a
        // download afterwards.
        _abandoned = true;
        _web?.Dispose();
    }

    private void OnCacheRead(byte[]? bytes)
    {
        if (bytes is not null)
        {
            Bytes = bytes;
            IsDone = true;
        }
        else if (!_abandoned) Download();
    }

    private void Download()
    {
        // A listed size is capped at Array.MaxLength so that it fits the cast to int.
        _web = _package is null
            ? new WebRequest(_address)
            : new WebRequest(_address, (int)Math.Min(_package.Size, Array.MaxLength));
        _web.Completed += OnDownloaded;
    }

    private void OnDownloaded(WebRequest web)
    {
        if (web.Error is not null)
        {
            Error = web.Error;
            IsDone = true;
        }
        else if (_package is null)
        {
            Bytes = web.Bytes;
            IsDone = true;
        }
        else CheckAndStore(_package, web.Bytes);
    }

    private void CheckAndStore(PackageInfo package, byte[] bytes)
    {
        string path = DownloadCache.PathOf(package);
        Background.Run(StoreIfWhole, work =>
        {
            // IsFaulted is checked first because Result would throw on a faulted task. A fault
            // leaves Error null, so the bytes are still delivered below; a wrong hash sets Error
            // and drops them.
            IsUnstored = work.IsFaulted;
            if (IsUnstored) Log.Fault($"{path} can't be stored: {work.Exception?.GetBaseException().Message}");
            else if (!work.Result) Error = "It is not the package that the manifest lists.";
            else Assets.NotifyUpdated(package.Name);

            Bytes = Error is null ? bytes : null;
            IsDone = true;
        });

        bool StoreIfWhole()
        {
            // The hash comes before the store, so a file that doesn't match never enters the
            // cache.
            if (PackageHash.Of(bytes) != package.Hash) return false;

            DownloadCache.Store(path, bytes);
            return true;
        }
    }
}
