using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.App;

/// <summary>One id for this installation, kept in the local preferences. No log line ever shows it.</summary>
public static class IdentificationManager
{
    public const string USER_ID_KEY = "VORNUSERID", SERVICE_NAME = "VORNUSERSERVICE";

    private static string? userID;

    static IdentificationManager() => Statics.OnReset(() => userID = null);

    public static string? UserID
    {
        get
        {
            if (string.IsNullOrEmpty(userID)) userID = GetUserId();
            return userID;
        }
    }

    public static void Run() => GetUserId();
    public static string? GetUserId() => GetUserID_Android();

    /// <summary>Gives the stored id, else the device's, else a new one.</summary>
    public static string? GetUserID_Android() => LocalPrefs.GetBy(USER_ID_KEY) is { Length: > 0 } stored ? stored : Keep(GetUserID_IOS());

    /// <summary>Takes the platform's answer. Its id is not used where tracking is refused, and a known id stays.</summary>
    public static void OnAndroidAID(string? advertisingId, bool trackingEnabled, string? error)
    {
        userID = LocalPrefs.GetBy(USER_ID_KEY);
        if (!string.IsNullOrEmpty(userID)) return;
        var allowedId = trackingEnabled ? advertisingId : null;
        userID = Keep(allowedId.Or(GetUserID_IOS()));
    }

    public static string GetUserID_IOS() => Device.Id is { Length: > 0 } id ? id : Guid.NewGuid().ToString();
    public static string GetUserID_OTHER() => Device.Id;

    private static string Keep(string id)
    {
        LocalPrefs.SetBy(USER_ID_KEY, id);
        LocalPrefs.Save();
        return id;
    }
}
