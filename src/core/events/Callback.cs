namespace Kelvo.ToolKit.Core;

/// <summary>A listener of the event bus. All listeners of one event take arguments of the same types.</summary>
public delegate void Callback();
public delegate void Callback<T>(T a);
public delegate void Callback<T, U>(T a, U b);
public delegate void Callback<T, U, V>(T a, U b, V c);
public delegate void Callback<T, U, V, W>(T a, U b, V c, W d);
public delegate void Callback<T, U, V, W, X>(T a, U b, V c, W d, X e);
