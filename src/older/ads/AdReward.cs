namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>The parameter really has the name "true/false" in analytics.</summary>
public sealed record AdReward(bool IsAvailable) : AdAnalyticEvent("reward", ("true/false", IsAvailable));
