using System.Security.Cryptography;

namespace Kel;

public sealed class RememberedAccount
{
    public string Name = "";

    /// <summary>Empty unless the player has asked for it to be kept.</summary>
    public string Password = "";
}

/// <summary>The accounts that have logged in on this device, the latest first.</summary>
public sealed class RememberedAccounts
{
    public const string StoreKey = "KeyLog1";
    public const string GuestStoreKey = "KeyGuest";
    public const int Most = 4;

    private const int GuestSecretLength = 32;

    public List<RememberedAccount> Accounts = [];

    /// <summary>The last login was the quick one.</summary>
    public bool GuestCameLast;

    public static RememberedAccounts Load() =>
        StoredRecord.Read<RememberedAccounts>(StoreKey) ?? new RememberedAccounts();

    /// <summary>
    /// The account of the quick login. It is named after the device, and its secret is drawn on first use.
    /// </summary>
    public static RememberedAccount Guest()
    {
        // Another game on the same data may have drawn it meanwhile: two secrets would lock one of them out of the account.
        Settings.CatchUp(GuestStoreKey);
        if (StoredRecord.Read<RememberedAccount>(GuestStoreKey) is { } known) return known;

        // The server holds the device's name under a secret that can't be read any more: only a new name is a way on.
        if (Settings.Has(GuestStoreKey)) Device.ForgetId();

        var guest = new RememberedAccount { Name = Helper.GetMacStr(), Password = RandomNumberGenerator.GetHexString(GuestSecretLength) };
        StoredRecord.Write(GuestStoreKey, guest);
        Settings.Save();
        return guest;
    }

    /// <param name="password">Null drops one that was kept before.</param>
    public void Remember(string name, string? password)
    {
        Accounts = [.. Others(name).Prepend(new RememberedAccount { Name = name, Password = password ?? "" }).Take(Most)];
        GuestCameLast = false;
        Save();
    }

    public void RememberGuest()
    {
        CatchUp();
        GuestCameLast = true;
        Save();
    }

    public void Forget(string name)
    {
        Accounts = [.. Others(name)];
        Save();
    }

    private IEnumerable<RememberedAccount> Others(string name)
    {
        CatchUp();
        return Accounts.Where(account => !name.Equals(account.Name, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>Another game on the same data may have remembered one since this list was read.</summary>
    private void CatchUp()
    {
        Settings.CatchUp(StoreKey);
        if (StoredRecord.Read<RememberedAccounts>(StoreKey) is { } latest) Accounts = latest.Accounts;
    }

    private void Save() => StoredRecord.Write(StoreKey, this);
}
