namespace Kelvo.ToolKit.Core;

/// <summary>Listeners of the event bus; the exact type is the signature of an event.</summary>
public delegate void Callback();
public delegate void Callback<T>(T a);
public delegate void Callback<T, U>(T a, U b);
public delegate void Callback<T, U, V>(T a, U b, V c);
public delegate void Callback<T, U, V, W>(T a, U b, V c, W d);
public delegate void Callback<T, U, V, W, X>(T a, U b, V c, W d, X e);
