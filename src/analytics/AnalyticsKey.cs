using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Analytics;

/// <summary>The slots of a key, in the order in which they appear in the key's text.</summary>
public enum KeyParameters { Mode, Module, Store, Topic, Action, Lang, Country }

/// <summary>
/// The name of an analytics event or a remote value. The text of a key consists of its filled slots, joined by "_". The methods that begin
/// with "Set" and "Mark" change the key itself and return the same key.
/// </summary>
public class AnalyticsKey
{
    public const string DefaultStoreValue = "all";
    public const string EmptyParameterValue = "unknown";
    public static readonly int NumberOfParameters = Enum.GetValues<KeyParameters>().Length;

    /// <summary>There are no events and remote values for desktops, so a desktop build uses those of this store.</summary>
    private const VornAppStore StoreOfThisBuild = VornAppStore.google;

    protected readonly string?[] Parameters = new string?[NumberOfParameters];

    protected AnalyticsKey() { }

    public AnalyticsKey(string? module, string? topic, string? action) : this(module, topic, action, DefaultStoreValue) { }

    public AnalyticsKey(string? module, string? topic, string? action, bool setStore)
        : this(module, topic, action, setStore ? GetStoreShortName(StoreOfThisBuild) : DefaultStoreValue) { }

    public AnalyticsKey(string? module, string? topic, string? action, string? store)
    {
        this[KeyParameters.Module] = module.Or(EmptyParameterValue);
        this[KeyParameters.Topic] = topic.Or(EmptyParameterValue);
        this[KeyParameters.Action] = action.Or(EmptyParameterValue);
        this[KeyParameters.Store] = store.Or(EmptyParameterValue);
    }

    /// <summary>Copies the slots of another key. A <see cref="LegacyAnalyticsKey"/> has no slots, so it cannot be copied.</summary>
    public AnalyticsKey(AnalyticsKey other) => other.Parameters.CopyTo(Parameters, 0);

    private string? this[KeyParameters slot]
    {
        set => Parameters[(int)slot] = value;
    }

    public virtual AnalyticsKey SetStore(VornAppStore store) => Set(KeyParameters.Store, GetStoreShortName(store));

    public virtual AnalyticsKey SetStore() => SetStore(StoreOfThisBuild);

    public virtual AnalyticsKey SetCountry(VornAppCountryCode country) => SetCountry(country.ConvertToString());

    public virtual AnalyticsKey SetCountry(string? country) => Set(KeyParameters.Country, country);

    public virtual AnalyticsKey MarkAsExperimental() => Set(KeyParameters.Mode, "exp");

    public virtual AnalyticsKey MarkAsTest() => Set(KeyParameters.Mode, "test");

    public override string ToString() => Join(Parameters);

    public virtual string ToStringWithoutStore() => Join(Parameters.WhereIndex(slot => slot != (int)KeyParameters.Store));

    /// <summary>Returns the name with the store. Events and store-specific remote values have such names.</summary>
    public static string Create(AnalyticsKey key) => key.ToString();

    /// <summary>Returns the name without the store. Remote values of the cloud service have such names.</summary>
    public static string CreateCloud(AnalyticsKey key) => key.ToStringWithoutStore();

    /// <summary>Makes a key from the four texts of <see cref="AnalyticsKeyExtensions.AnalyticsKeyParts"/>.</summary>
    public static AnalyticsKey Create((string? module, string? topic, string? action, string? store) parts)
    {
        var (module, topic, action, store) = parts;
        store = store.Or(DefaultStoreValue);
        return module switch
        {
            "vnk" => new VnkAnalyticsKey(topic, action, store),
            "app" => new AppAnalyticsKey(topic, action, store),
            // An old key has no slots. Its whole text comes as the topic.
            "legacy" => new LegacyAnalyticsKey(topic ?? ""),
            _ => new AnalyticsKey(module, topic, action, store),
        };
    }

    public static string GetStoreShortName(VornAppStore store) => store switch
    {
        VornAppStore.apple => "app",
        VornAppStore.google => "goo",
        VornAppStore.amazon => "ama",
        _ => "all",
    };

    public static VornAppStore AutoDetectStore(VornAppStore store) => store.AutoDetect();

    private AnalyticsKey Set(KeyParameters slot, string? value)
    {
        this[slot] = value;
        return this;
    }

    private static string Join(IEnumerable<string?> slots) => string.Join('_', slots.Where(slot => !string.IsNullOrEmpty(slot)));
}

/// <summary>A key of the toolkit.</summary>
public class VnkAnalyticsKey : AnalyticsKey
{
    private const string Module = "vnk";

    public VnkAnalyticsKey(string? topic, string? action) : base(Module, topic, action) { }
    public VnkAnalyticsKey(string? topic, string? action, string? store) : base(Module, topic, action, store) { }
    public VnkAnalyticsKey(string? topic, string? action, bool setStore) : base(Module, topic, action, setStore) { }
}

/// <summary>A key of the app.</summary>
public class AppAnalyticsKey : AnalyticsKey
{
    private const string Module = "app";

    public AppAnalyticsKey(string? topic, string? action) : base(Module, topic, action) { }
    public AppAnalyticsKey(string? topic, string? action, string? store) : base(Module, topic, action, store) { }
    public AppAnalyticsKey(string? topic, string? action, bool setStore) : base(Module, topic, action, setStore) { }
}

/// <summary>An old key that is one free text without slots. An old key cannot be changed.</summary>
public sealed class LegacyAnalyticsKey(string key) : AnalyticsKey
{
    public override AnalyticsKey SetStore(VornAppStore store) => throw new NotSupportedException();
    public override AnalyticsKey SetStore() => throw new NotSupportedException();
    public override AnalyticsKey SetCountry(VornAppCountryCode country) => throw new NotSupportedException();
    public override AnalyticsKey SetCountry(string? country) => throw new NotSupportedException();
    public override AnalyticsKey MarkAsExperimental() => throw new NotSupportedException();
    public override AnalyticsKey MarkAsTest() => throw new NotSupportedException();
    public override string ToString() => key;
    public override string ToStringWithoutStore() => key;
}
