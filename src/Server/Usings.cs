// Commands are called like the records they answer, so these are always written with where they come from.
global using Requests = Vellmarch.Shared.Requests;
